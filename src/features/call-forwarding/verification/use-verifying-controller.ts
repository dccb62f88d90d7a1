import { useMutation } from "@tanstack/react-query";
import { useFocusEffect, useLocalSearchParams, useRouter } from "expo-router";
import { useCallback, useEffect, useEffectEvent } from "react";
import { useMavuClient } from "#/src/api/client-provider";
import { verifyCallForwardingMutation } from "#/src/api/options";
import { usePatchSettings, useSettings } from "#/src/api/queries/settings";
import { useHeldModal } from "#/src/design-system/modal-flow";
import { getFirstRouteParamValue } from "#/src/features/contacts";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { getBaseCallForwardingAction, withFlowAction } from "../flow/actions";
import { useCallForwardingActions, useCallForwardingStore } from "../flow/store";
import { logger } from "../logger";
import { usePersistCarrier } from "./use-persist-carrier";
import {
  runCallForwardingVerification,
  runVerifyConnectionVerification,
  type VerificationContext,
} from "./verification";

const useVerifyCallForwarding = () =>
  useMutation({
    ...verifyCallForwardingMutation({ client: useMavuClient() }),
    mutationKey: ["verifyCallForwarding"],
    networkMode: "always",
    retry: false,
    meta: { silent: true },
  });

function useStatusRefetch(): VerificationContext["refetchStatus"] {
  const { refetch } = useSettings(
    ({ call_forwarding_enabled: enabled, call_forwarding_ended_at: endedAt }) => ({ enabled, endedAt }),
    { enabled: false, retry: false },
  );
  return refetch;
}

/** The result comes by itself; until then only the close button leads away. */
function useNoWayBack(): void {
  useHeldModal();
  useFocusEffect(
    useCallback(() => {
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
  const { mutateAsync: requestVerification } = useVerifyCallForwarding();
  const { mutateAsync: patchSettings } = usePatchSettings();
  const refetchStatus = useStatusRefetch();
  const persistCarrier = usePersistCarrier();
  useNoWayBack();

  const recheck = async (context: VerificationContext) => {
    const outcome = await runVerifyConnectionVerification(context);
    if (!context.isActive()) return;
    router.replace(
      outcome === "success" ? "/call-forwarding/success" : "/call-forwarding/failure/no-longer-linked",
    );
  };

  const saveSuccess = async ({ isActive }: VerificationContext) => {
    const isEnabling = getBaseCallForwardingAction(action) === "enable";
    try {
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
    const isVerified =
      mocked === "pending" ? await runCallForwardingVerification(context, action) : mocked === "success";
    if (!context.isActive()) return;
    if (isVerified) {
      await saveSuccess(context);
      return;
    }
    const next = mocked === "troubleshoot" || mocked === "failure" ? mocked : recordVerificationFailure();
    router.replace(withFlowAction(`/call-forwarding/${next}`, action));
  };

  const run = useEffectEvent((isActive: () => boolean) => {
    const context = { isActive, requestVerification: () => requestVerification({}), refetchStatus };
    void (isRecheck ? recheck(context) : verify(context));
  });

  // biome-ignore lint/correctness/useExhaustiveDependencies: another action or carrier is another thing to verify
  useEffect(() => {
    let isActive = true;
    run(() => isActive);
    return () => {
      isActive = false;
    };
  }, [isRecheck, action, carrier]);
}
