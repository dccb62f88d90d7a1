import { useEffect, useEffectEvent, useRef } from "react";
import { wait } from "#/packages/core/wait";
import { useAnalytics } from "#/src/analytics/provider";
import {
  trackOnboardingAttributionIfNeeded,
  trackOnboardingRegistrationCompletion,
} from "#/src/analytics/registration";
import { useNumberAcquire } from "#/src/api/queries/number-acquire";
import { refetchUser, useGetUser } from "#/src/api/queries/user";
import { isRevokedNumber } from "#/src/api/revoked-number";
import { logger } from "#/src/foundation/logger";
import { useController } from "../../machine/flow";
import { useConfirmOnboardingSettingsSaved } from "../../saves/settings-mutation";
import { useOnboardingUserMutation } from "../user-mutation";
import { type AcquireNumberOutcome, mapAcquireNumberErrorToEvent } from "./acquire-outcome";

/** Long enough for the animation on the screen to end. */
const ACQUIRE_MIN_DISPLAY_MS = 8000;
const ACQUIRE_OUTER_TIMEOUT_MS = 60_000;

/** Gets the user a service number while the screen is shown, and then sends the flow one event with the outcome. */
export function useAcquireController(): void {
  const user = useGetUser(({ quendo_number }) => quendo_number, { refetchOnMount: "always" });
  const { snapshot, send } = useController();
  const confirmSettings = useConfirmOnboardingSettingsSaved();
  const { mutateAsync: acquireNumber } = useNumberAcquire();
  const { mutateAsync: updateUser } = useOnboardingUserMutation();
  const { track } = useAnalytics();
  /** True until the outcome is reported or the screen is closed. */
  const isAwaited = useRef(false);

  const report = (outcome: AcquireNumberOutcome) => {
    if (!isAwaited.current) return;
    isAwaited.current = false;
    send(outcome);
  };

  const giveUp = useEffectEvent(() => {
    if (!isAwaited.current) return;
    logger.warn("[onboarding] acquire-number outer timeout; routing to generic error");
    report({ type: "RESULT.error" });
  });

  // The time includes loading the user's record, since the user can't leave this screen meanwhile.
  useEffect(() => {
    isAwaited.current = true;
    const timer = setTimeout(giveUp, ACQUIRE_OUTER_TIMEOUT_MS);
    return () => {
      isAwaited.current = false;
      clearTimeout(timer);
    };
  }, []);

  /** Answers undefined if the screen was closed meanwhile. */
  const claimNumber = async (minimumDisplay: Promise<void>): Promise<AcquireNumberOutcome | undefined> => {
    if (user.isError) return { type: "RESULT.error" };
    const { context } = snapshot();
    try {
      await confirmSettings(context);
    } catch (err) {
      logger.warn("[onboarding] settings confirmation failed before acquire-number", { err });
      return { type: "RESULT.error" };
    }
    if (!isAwaited.current) return;

    const isReEnrollment = isRevokedNumber(user.data);
    if (user.data && !isReEnrollment) {
      logger.info("[onboarding] user already has an active number; skipping acquire");
      return { type: "ACQUIRE.complete", assignedNumber: user.data };
    }

    try {
      const { quendo_number: assignedNumber } = await acquireNumber({ body: {} });
      if (!isAwaited.current) return;
      await Promise.all([refetchUser(), minimumDisplay]);
      if (!isAwaited.current) return;
      await trackOnboardingRegistrationCompletion({
        attributionTracker: () => trackOnboardingAttributionIfNeeded({ updateUser }),
        context,
        isReEnrollment,
        logger,
        track,
      });
      return { type: "ACQUIRE.complete", assignedNumber };
    } catch (err) {
      logger.warn("[onboarding] acquire-number failed; routing to outcome", { err });
      return mapAcquireNumberErrorToEvent(err);
    }
  };

  const attempt = useEffectEvent(async () => {
    const minimumDisplay = wait(ACQUIRE_MIN_DISPLAY_MS);
    const outcome = await claimNumber(minimumDisplay);
    await minimumDisplay;
    if (outcome) report(outcome);
  });

  // Waits for a fetch made by this screen, since an earlier failure to load the record doesn't count here.
  const isUserSettled = user.isFetchedAfterMount;
  useEffect(() => {
    if (isUserSettled) void attempt();
  }, [isUserSettled]);
}
