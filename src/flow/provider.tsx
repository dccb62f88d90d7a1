import { type ReactNode, useEffectEvent, useLayoutEffect, useState } from "react";
import { type Actor, type AnyStateMachine, createActor, type InputFrom } from "xstate";
import type { FlowContext } from "./context";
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
    const [actor, setActor] = useState<Actor<TMachine>>();
    const [resets, setResets] = useState(0);

    const createRun = useEffectEvent(() => {
      const isFirst = resets === 0;
      return createActor(machine, {
        input: (isFirst
          ? { serverContext: input?.serverContext, restoredContext: persister.restore() }
          : {}) as InputFrom<TMachine>,
        inspect: options.inspector?.(),
      });
    });

    // biome-ignore lint/correctness/useExhaustiveDependencies: each reset starts a new run
    useLayoutEffect(() => {
      const run = createRun();
      const subscription = run.subscribe(({ context }) => persister.write(context));
      registry.setActor(run, () => {
        persister.clear();
        setResets((count) => count + 1);
      });
      registry.setPersister(run, persister);
      run.start();
      setActor(run);
      return () => {
        subscription.unsubscribe();
        registry.clearActor(run);
        run.stop();
      };
    }, [resets]);

    // A layout effect starts the run, so the empty first pass is never painted.
    return actor && <FlowContext value={{ actor }}>{children}</FlowContext>;
  };
}
