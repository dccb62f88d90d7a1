import { type ReactNode, useEffectEvent, useLayoutEffect, useState } from "react";
import { type AnyStateMachine, createActor, type InputFrom } from "xstate";
import type { FlowContext, FlowRun } from "./context";
import { createController } from "./controller";
import { createPersister } from "./persistence";
import type { FlowOptions, FlowRegistry, FlowRunInput } from "./types";

/** The provider runs the machine while it is mounted. A reset replaces the machine's actor by a new one. */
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
      /** Starts a run, and returns the function that ends it. */
      const begin = (isFirst: boolean): (() => void) => {
        const actor = createRunActor(isFirst);
        const subscription = actor.subscribe(({ context }) => persister.write(context));
        registry.setActor(actor, () => {
          endRun();
          persister.clear();
          // Started at once, since events that are sent right after a reset are meant for the new run.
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

    // Empty only at the first render, which is never painted: a layout effect starts the run before.
    return run && <FlowContext value={run}>{children}</FlowContext>;
  };
}
