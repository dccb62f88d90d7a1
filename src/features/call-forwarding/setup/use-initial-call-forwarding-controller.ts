/*
 * Connects a setup screen to the flow's store: it keeps the action in step with the screen in
 * front, fills in a carrier, and runs that carrier's code. A successful submit waits until the
 * user is back from the call, if the code was one, and then opens the verifying screen. A failed
 * one shows a message and stays. The carrier and the action live in the store, while the submit
 * and touch flags belong to this screen.
 */
import { t } from "@lingui/core/macro";
import { useIsFocused, useRouter } from "expo-router";
import { useEffect, useEffectEvent, useRef, useState } from "react";
import { useGetUser } from "#/src/api/queries/user";
import { useIsMounted } from "#/src/design-system/use-is-mounted";
import type { BaseCallForwardingAction } from "#/src/services/call-forwarding/carrier";
import { showCarrierCodeFailure } from "#/src/services/call-forwarding/carrier-code-failure";
import {
  type CallForwardingCarrierOption,
  findCarrierOptionByUserCarrierInfo,
} from "#/src/services/call-forwarding/carrier-options";
import { getBaseCallForwardingAction, withFlowAction } from "../flow/actions";
import { shouldSkipActivateCommand } from "../flow/debug-mocks";
import { useCallForwardingActions, useCallForwardingStore } from "../flow/store";
import { carrierSelectedName } from "../picker/search";
import { createAndroidCdmaCarrierCallReturnWait, type ReturnWait } from "./carrier-call-return-wait";

interface InitialCallForwardingOptions {
  /** What the screen says that it does: the flow may have been opened for the opposite. */
  baseAction: BaseCallForwardingAction;
  /**
   * Also the list in which the user's known carrier is looked up.
   */
  searchCarrierOptions: readonly CallForwardingCarrierOption[];
}

/** Runs the code of the chosen carrier, and then has the result checked. */
export function useInitialCallForwardingController({
  baseAction,
  searchCarrierOptions,
}: InitialCallForwardingOptions) {
  const router = useRouter();
  const actions = useCallForwardingActions();
  const action = useCallForwardingStore((state) => state.action);
  const selectedCarrier = useCallForwardingStore((state) => state.selectedCarrier);
  const { data: carriersInfo } = useGetUser((user) => user.carriers_info);
  const [isSubmitting, setIsSubmitting] = useState(false);
  const [isTouched, setIsTouched] = useState(false);
  // Shows the carrier kept from an earlier try: the code of a carrier that the user can't see must not be called.
  const [keptName] = useState(selectedCarrier?.formattedName);
  const pendingWait = useRef<ReturnWait>(undefined);
  const isMounted = useIsMounted();

  // Only the screen in front sets the action, since the one for the opposite action may lie below it.
  const isFocused = useIsFocused();
  // Compares base actions, so a variant that belongs to this screen is left in the store and not
  // flattened to its base.
  useEffect(() => {
    if (isFocused && getBaseCallForwardingAction(action) !== baseAction) actions.setAction(baseAction);
  }, [isFocused, action, baseAction, actions]);

  // Ends a wait that is still open when the screen goes away.
  useEffect(() => () => pendingWait.current?.cancel(), []);

  // Made for switching off alone, where the user's carrier may be known, and dropped at the first
  // choice or clearing, so it can't overrule the user.
  const proposal =
    baseAction === "disable" && !isTouched
      ? findCarrierOptionByUserCarrierInfo(carriersInfo, searchCarrierOptions)
      : null;
  const proposedName = proposal ? carrierSelectedName(proposal) : undefined;
  // Reads the latest selection without making it a trigger: a carrier already in the store wins,
  // and clearing it later doesn't bring the proposal back.
  const propose = useEffectEvent(() => {
    if (!proposal?.carrier || selectedCarrier) return;
    actions.setSelectedCarrier(proposal.carrier);
    actions.setSearchValue(proposedName ?? "");
  });
  // Depends on the name and not on the option, since an equal option may be a new object in the
  // next render.
  useEffect(() => {
    if (proposedName) propose();
  }, [proposedName]);

  const submit = async () => {
    if (!selectedCarrier || isSubmitting) return;
    // Holds for the plain "enable" action; a variant of it still runs the code.
    const skipsCode = action === "enable" && shouldSkipActivateCommand();
    setIsSubmitting(true);
    // Made before the code runs, so that the cleanup can cancel it at any point, but started after
    // the code has succeeded. For a "gsm" carrier the wait is over at once.
    const returnWait = skipsCode ? undefined : createAndroidCdmaCarrierCallReturnWait(selectedCarrier);
    pendingWait.current = returnWait;
    if (skipsCode || (await actions.runSelectedCarrierAction())) {
      returnWait?.start();
      await returnWait?.wait;
      // The wait can outlast the screen, and a user who has left must not be pulled into the
      // check.
      if (isMounted.current) router.navigate(withFlowAction("/call-forwarding/verifying", action));
    } else {
      returnWait?.cancel();
      await showCarrierCodeFailure({
        title: t`Call forwarding setup failed`,
        description: t`We couldn't start the carrier command. Please try again.`,
      });
    }
    // Clears the ref just for its own wait, never for one that has taken its place.
    if (pendingWait.current === returnWait) pendingWait.current = undefined;
    if (isMounted.current) setIsSubmitting(false);
  };

  return {
    callOverlayVisible: false,
    initialCarrierInputValue: isTouched ? "" : (keptName ?? proposedName ?? ""),
    isSubmitting,
    canSubmit: selectedCarrier !== null && !isSubmitting,
    // An option without a carrier stores null: its name stands in the field, but canSubmit remains
    // false.
    selectCarrier(option: CallForwardingCarrierOption): void {
      setIsTouched(true);
      actions.setSelectedCarrier(option.carrier ?? null);
      actions.setSearchValue(carrierSelectedName(option));
    },
    clearCarrier(): void {
      setIsTouched(true);
      actions.setSelectedCarrier(null);
      actions.setSearchValue("");
    },
    submit,
  };
}
