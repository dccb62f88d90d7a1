import { type ReactNode, useEffectEvent, useLayoutEffect, useState } from "react";
import { type AnyStateMachine, createActor, type InputFrom } from "xstate";
import type { FlowContext, FlowRun } from "./context";
import { createController } from "./controller";
import { createPersister } from "./persistence";
import type { FlowOptions, FlowRegistry, FlowRunInput } from "./types";

/** The provider runs one actor of the machine for as long as it is mounted, or until a reset starts a new one. */
export function createFlowProvider<TMachine extends AnyStateMachine>(
  machine: TMachine,
  options: FlowOptions<TMachine>,
  FlowContext: FlowContext<TMachine>,
  registry: FlowRegistry<TMachine>,
) {
  const persister = createPersister(options.storage);

  return function FlowProvider({ input, children }: { input?: FlowRunInput<TMachine>; children: ReactNode }) {
    const [run, setRun] = useState<FlowRun<TMachine>>();

    const createRunActor = useEffectEvent((isFirst: boolean) =>
      createActor(machine, {
        input: (isFirst
          ? { serverContext: input?.serverContext, restoredContext: persister.restore() }
          : {}) as InputFrom<TMachine>,
        inspect: options.inspector?.(),
      }),
    );

    useLayoutEffect(() => {
      /** Returns how to end the run. */
      const begin = (isFirst: boolean): (() => void) => {
        const actor = createRunActor(isFirst);
        const subscription = actor.subscribe(({ context }) => persister.write(context));
        registry.setActor(actor, () => {
          endRun();
          persister.clear();
          // At once: what is sent right after a reset is meant for the new run.
          endRun = begin(false);
        });
        registry.setPersister(actor, persister);
        actor.start();
        setRun({ actor, controller: createController(actor) });
        return () => {
          subscription.unsubscribe();
          registry.clearActor(actor);
          actor.stop();
        };
      };
      let endRun = begin(true);
      return () => endRun();
    }, []);

    // A layout effect starts the run, so the empty first pass is never painted.
    return run && <FlowContext value={run}>{children}</FlowContext>;
  };
}
