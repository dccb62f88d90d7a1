import { t } from "@lingui/core/macro";
import { useRef, useState } from "react";
import { ensureUnsignedRequiredConsent } from "#/src/api/queries/compliance";
import { refetchUser } from "#/src/api/queries/user";
import { logger } from "#/src/foundation/logger";
import { useSend, useSnapshot } from "../../machine/flow";
import { getOnboardingApiErrorMessage } from "../../saves/error-message";
import { useConfirmOnboardingSettingsSaved } from "../../saves/settings-mutation";
import { useOnboardingUserMutation } from "../user-mutation";
import { getConsentFormNameForCommunicationPreference, mapRequiredConsentRoute } from "./required-consent";

/** Saves the digits, then finds out which consent the user still has to sign. */
export function useSsnSubmit() {
  const answers = useSnapshot(
    ({ context: { accountType, communicationPreference, hearingDevice, voice } }) => ({
      accountType,
      communicationPreference,
      hearingDevice,
      voice,
    }),
  );
  const confirmSettingsSaved = useConfirmOnboardingSettingsSaved();
  const { mutateAsync: saveUser, reset: forgetSave } = useOnboardingUserMutation();
  const sendSsn = useSend("SUBMIT.ssn");
  const [isPending, setPending] = useState(false);
  const [submitError, setSubmitError] = useState<string>();
  const isRunning = useRef(false);

  const fail = (message: string, error: unknown, shown: string) => {
    logger.warn(`[onboarding] ${message}`, { err: error });
    setSubmitError(shown);
  };

  const submit = async (ssn: string): Promise<void> => {
    try {
      await confirmSettingsSaved(answers);
    } catch (error) {
      const shown = getOnboardingApiErrorMessage("settings", error);
      return fail("settings confirmation failed before ssn submit", error, shown);
    }
    try {
      await saveUser({ body: { ssn } });
    } catch (error) {
      return fail("ssn submit failed", error, getOnboardingApiErrorMessage("ssn", error));
    } finally {
      // Otherwise the digits would stay in the cache of mutations for as long as the screen is open.
      forgetSave();
    }
    try {
      await refetchUser({ throwOnError: true });
      const form = getConsentFormNameForCommunicationPreference(answers.communicationPreference);
      const unsigned = form && (await ensureUnsignedRequiredConsent(form));
      sendSsn({ requiredConsent: mapRequiredConsentRoute(unsigned) });
    } catch (error) {
      const shown = t`We couldn't verify your consent requirements. Please try again.`;
      fail("consent requirements lookup failed after ssn submit", error, shown);
    }
  };

  return {
    /** Never rejects. */
    run: async (ssn: string): Promise<void> => {
      if (isRunning.current) return;
      isRunning.current = true;
      setSubmitError(undefined);
      setPending(true);
      await submit(ssn);
      isRunning.current = false;
      setPending(false);
    },
    isPending,
    submitError,
    clearError: () => setSubmitError(undefined),
  };
}
