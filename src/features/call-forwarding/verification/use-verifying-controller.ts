/*
 * Runs one of two checks when the screen mounts and replaces the route with the one for the
 * result. A recheck goes straight from its outcome to a route, while the check after a carrier
 * code also saves the setting or records the failure. Both receive the backend calls together with
 * an isActive function. Cleanup turns that function false, so a run overtaken by an unmount or a
 * new action no longer navigates.
 */
import { useFocusEffect, useLocalSearchParams, useRouter } from "expo-router";
import { useCallback, useEffect, useEffectEvent } from "react";
import { ANSWERED_NOW } from "#/src/api/changes";
import { usePatchSettings } from "#/src/api/queries/settings";
import { useHeldModal } from "#/src/design-system/modal-flow";
import { getFirstRouteParamValue } from "#/src/features/contacts";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { getBaseCallForwardingAction, withFlowAction } from "../flow/actions";
import { useCallForwardingActions, useCallForwardingStore } from "../flow/store";
import { logger } from "../logger";
import { useForwardingBackend } from "./use-forwarding-backend";
import { usePersistCarrier } from "./use-persist-carrier";
import {
  runCallForwardingVerification,
  runVerifyConnectionVerification,
  type VerificationContext,
} from "./verification";

const RECHECK_RESULTS = {
  success: "/call-forwarding/success",
  "no-longer-linked": "/call-forwarding/failure/no-longer-linked",
  failure: "/call-forwarding/failure?source=verify-connection",
} as const;

/** The result comes by itself; until then only the close button leads away. */
function useNoWayBack(): void {
  useHeldModal();
  useFocusEffect(
    useCallback(() => {
      // Returning true marks the press as handled. The listener lives only while the screen has
      // focus, so it doesn't block other screens.
      const subscription = onHardwareBack(() => true);
      return () => subscription.remove();
    }, []),
  );
}

/** Has the backend check the forwarding, and opens the screen that tells the result. */
export function useVerifyingController(): void {
  const router = useRouter();
  const { source } = useLocalSearchParams();
  const isRecheck = getFirstRouteParamValue(source) === "verify-connection";
  const action = useCallForwardingStore((state) => state.action);
  const carrier = useCallForwardingStore((state) => state.selectedCarrier);
  const { recordVerificationFailure, resolveVerificationMock } = useCallForwardingActions();
  const backend = useForwardingBackend();
  const { mutateAsync: patchSettings } = usePatchSettings(ANSWERED_NOW);
  const persistCarrier = usePersistCarrier();
  useNoWayBack();

  const recheck = async (context: VerificationContext) => {
    const outcome = await runVerifyConnectionVerification(context);
    // The screen may have gone during the wait, and replacing the route then would take away
    // whatever the user has open.
    if (!context.isActive()) return;
    router.replace(RECHECK_RESULTS[outcome]);
  };

  const saveSuccess = async ({ isActive }: VerificationContext) => {
    const isEnabling = getBaseCallForwardingAction(action) === "enable";
    try {
      // Success is shown only once the setting is saved. If saving fails, the failure screen
      // opens, but no verification failure is recorded.
      await patchSettings({ body: { call_forwarding_enabled: isEnabling } });
    } catch (error) {
      logger.error("call-forwarding setting persistence failed", {
        call_forwarding_enabled: isEnabling,
        error,
      });
      if (isActive()) router.replace(withFlowAction("/call-forwarding/failure", action));
      return;
    }
    if (!isActive()) return;
    if (isEnabling) persistCarrier(carrier);
    router.replace(withFlowAction("/call-forwarding/success", action));
  };

  const verify = async (context: VerificationContext) => {
    const mocked = await resolveVerificationMock();
    // "pending" lets the real check run; any other value decides the result without it.
    const isVerified =
      mocked === "pending" ? await runCallForwardingVerification(context, action) : mocked === "success";
    if (!context.isActive()) return;
    if (isVerified) {
      await saveSuccess(context);
      return;
    }
    // A mock that names a screen opens it and leaves the failure record alone. Otherwise the
    // recorded failure's return value becomes the last part of the route.
    const next = mocked === "troubleshoot" || mocked === "failure" ? mocked : recordVerificationFailure();
    router.replace(withFlowAction(`/call-forwarding/${next}`, action));
  };

  // As an effect event it sees the latest callbacks without listing them as dependencies, which
  // could restart the check on a render.
  const run = useEffectEvent((isActive: () => boolean) => {
    const context = { ...backend, isActive };
    void (isRecheck ? recheck(context) : verify(context));
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another action or carrier is another thing to verify
  useEffect(() => {
    // Each run has a flag of its own: when the action changes, the old run reads false and the new
    // one true.
    let isActive = true;
    run(() => isActive);
    return () => {
      isActive = false;
    };
  }, [isRecheck, action, carrier]);
}
