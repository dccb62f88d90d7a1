// biome-ignore-all lint/correctness/noComponentHookFactories: built once for each flow
import { useSelector } from "@xstate/react";
import { useNavigation } from "expo-router";
import { useEffect, useEffectEvent } from "react";
import type { AnyStateMachine, EventFrom, SnapshotFrom } from "xstate";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { type FlowContext, useFlowContextOrThrow } from "./context";
import { asMachineSnapshot } from "./meta";

/** The actions by which the app itself removes a screen, as opposed to the user going back. */
const PROGRAMMATIC_ACTIONS = ["REPLACE", "PUSH", "NAVIGATE", "JUMP_TO", "RESET"];

/**
 * An action without a type counts as the user going back, and so do types outside the list, such
 * as GO_BACK or POP.
 */
export const isProgrammaticRemoval = (action: { type?: string }) =>
  action.type !== undefined && PROGRAMMATIC_ACTIONS.includes(action.type);

interface BackCoordinatorOptions<TMachine extends AnyStateMachine> {
  /**
   * False turns off the gesture as well as the two listeners.
   */
  enabled?: boolean;
  backEvent?: EventFrom<TMachine>;
  /**
   * Applies to the back key as well as the gesture, since goBack also asks canGoBack.
   */
  swipeable?: (snapshot: SnapshotFrom<TMachine>) => boolean;
}

/** Sends the machine's back event when the user presses the back key or closes the screen. */
export const createUseBackCoordinator = <TMachine extends AnyStateMachine>(
  flowContext: FlowContext<TMachine>,
) =>
  function useBackCoordinator({
    enabled = true,
    backEvent = { type: "BACK" } as EventFrom<TMachine>,
    swipeable = () => true,
  }: BackCoordinatorOptions<TMachine> = {}): { gestureEnabled: boolean } {
    const { actor } = useFlowContextOrThrow(flowContext, "useBackCoordinator");
    const navigation = useNavigation();
    const canGoBack = (snapshot: SnapshotFrom<TMachine>) =>
      swipeable(snapshot) && asMachineSnapshot(snapshot).can(backEvent);
    const gestureEnabled = useSelector(actor, (snapshot) => enabled && canGoBack(snapshot));

    // As an effect event it sees the latest backEvent and swipeable without the effect having to
    // subscribe again. The snapshot is read afresh, as the machine may have moved since the last
    // render.
    const goBack = useEffectEvent(() => {
      if (canGoBack(actor.getSnapshot())) actor.send(backEvent);
    });

    useEffect(() => {
      if (!enabled) return;
      const key = onHardwareBack(() => {
        goBack();
        // The answer is true even if the machine did not accept the event.
        return true;
      });
      const stopGuarding = navigation.addListener("beforeRemove", (event) => {
        if (isProgrammaticRemoval(event.data.action)) return;
        // The screen is kept in place first; whether anything changes is then up to the machine.
        event.preventDefault();
        goBack();
      });
      return () => {
        key.remove();
        stopGuarding();
      };
    }, [enabled, navigation]);

    return { gestureEnabled };
  };
