import { useEffect, useEffectEvent } from "react";
import { useAuthRoutingStore } from "#/src/services/auth/routing";
import { useAuthFlow } from "../auth/auth-flow";
import { OnboardingFlow } from "../machine/flow";

/** Deletes all answers when the user is signed out in the middle of a registration. */
export function SessionEndWatcher() {
  const { setRawPhone } = useAuthFlow();

  const forgetUser = useEffectEvent(() => {
    setRawPhone("");
    // An abandoned registration has deleted its answers already. A new one may have begun, which must not be reset.
    if (OnboardingFlow.snapshot()?.context.authEntryCompleted) OnboardingFlow.reset();
  });

  useEffect(
    () =>
      useAuthRoutingStore.subscribe(({ status }, previous) => {
        if (status === "unauthed" && previous.status !== "unauthed") forgetUser();
      }),
    [],
  );

  return null;
}
