import { useEffect, useEffectEvent } from "react";
import { useAuthRoutingStore } from "#/src/services/auth/routing";
import { useAuthFlow } from "../auth/auth-flow";
import { OnboardingFlow } from "../machine/flow";

/** A session that ends in the middle of a registration takes all its answers along. */
export function SessionEndWatcher() {
  const { setRawPhone } = useAuthFlow();

  const forgetUser = useEffectEvent(() => {
    setRawPhone("");
    // An abandoned registration has forgotten the user already, and may have been begun anew.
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
