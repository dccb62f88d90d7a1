/*
 * Assembles the provider, router and hooks of a flow around one shared context, and adds functions
 * that work outside React. Those functions reach the machine through a list of registrations, to
 * which a provider adds its actor when a run begins and from which it removes it when the run
 * ends. Without an entry, sends and resets only log a warning, and reads answer null or false.
 */
import type { AnyStateMachine, EventFrom, SnapshotFrom } from "xstate";
import {
  createUseFlowController,
  createUseFlowEvent,
  createUseFlowMeta,
  createUseFlowState,
} from "./accessors";
import { createUseBackCoordinator } from "./back-coordinator";
import { createFlowContext } from "./context";
import { asMachineSnapshot } from "./meta";
import { createFlowProvider } from "./provider";
import { createFlowRouter } from "./router";
import type { FlowOptions, FlowRegistration, FlowRegistry, FlowStateMeta } from "./types";

/** Binds a state machine to the screens of a route group. */
export function createFlow<TMachine extends AnyStateMachine, TMeta extends FlowStateMeta = FlowStateMeta>(
  machine: TMachine,
  options: FlowOptions<TMachine> = {},
) {
  const flowContext = createFlowContext<TMachine>();
  let registrations: FlowRegistration<TMachine>[] = [];
  /** If several providers are mounted, the functions below act on the newest one. */
  const current = () => registrations.at(-1);

  const registry: FlowRegistry<TMachine> = {
    setActor(actor, requestReset) {
      registrations = [...registrations, { actor, requestReset, persister: null }];
    },
    clearActor(actor) {
      // Matched by actor, as providers may unmount in any order. When the newest goes, the one
      // before it becomes current again.
      registrations = registrations.filter((registration) => registration.actor !== actor);
    },
    setPersister(actor, persister) {
      // The actor must be registered first; a persister for an unknown actor is dropped.
      const registration = registrations.find((candidate) => candidate.actor === actor);
      if (registration) registration.persister = persister;
    },
  };

  const warnUnmounted = (operation: string) =>
    options.logger?.warn(
      `flow.${operation}: provider is not mounted; call ignored. Mount <Flow.Provider> in the route group's layout.`,
    );

  return {
    machine,
    Provider: createFlowProvider(machine, options, flowContext, registry),
    Router: createFlowRouter(flowContext, options),
    useSnapshot: createUseFlowState(flowContext),
    useMeta: createUseFlowMeta<TMachine, TMeta>(flowContext),
    useSend: createUseFlowEvent(flowContext),
    useController: createUseFlowController(flowContext),
    useBackCoordinator: createUseBackCoordinator(flowContext),

    send(event: EventFrom<TMachine>): void {
      const registration = current();
      if (registration) registration.actor.send(event);
      else warnUnmounted("send");
    },
    can: (event: EventFrom<TMachine>): boolean =>
      asMachineSnapshot(current()?.actor.getSnapshot())?.can(event) ?? false,
    snapshot: (): SnapshotFrom<TMachine> | null => current()?.actor.getSnapshot() ?? null,
    /** Starts the machine anew, and deletes the stored progress. */
    reset(): void {
      const registration = current();
      // The provider does the work: it ends this run, clears the storage and begins a new run,
      // which registers itself as the newest.
      if (registration) registration.requestReset();
      else warnUnmounted("reset");
    },
    clearPersistence(): void {
      // The machines keep running with their context, so the next snapshot is written to storage
      // again.
      for (const { persister } of registrations) persister?.clear();
    },
  };
}
