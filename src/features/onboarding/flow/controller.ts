/*
 * Wraps an actor in plain functions that read its present snapshot at each call, so a controller
 * stays usable across renders until its run ends.
 */
import type { Actor, AnyStateMachine, EventFrom } from "xstate";
import { asMachineSnapshot } from "./meta";
import type { FlowController } from "./types";

export function createController<TMachine extends AnyStateMachine>(
  actor: Actor<TMachine>,
): FlowController<TMachine> {
  const can = (event: EventFrom<TMachine>) => asMachineSnapshot(actor.getSnapshot()).can(event);
  const cascade =
    (...types: string[]) =>
    () => {
      // Only the first accepted type is sent: a state that takes PROCEED but not NEXT gets
      // PROCEED, one that takes both gets NEXT, and one that takes neither gets nothing.
      const accepted = types.map((type) => ({ type }) as EventFrom<TMachine>).find(can);
      if (accepted) actor.send(accepted);
    };
  return {
    send: (event) => actor.send(event),
    can,
    snapshot: () => actor.getSnapshot(),
    subscribe(listener) {
      const subscription = actor.subscribe(listener);
      return () => subscription.unsubscribe();
    },
    onNext: cascade("NEXT", "PROCEED"),
    onBack: cascade("BACK"),
    onSkip: cascade("SKIP"),
    onRetry: cascade("RETRY"),
    onExit: cascade("EXIT", "EXIT_REQUESTED"),
  };
}
