// biome-ignore-all lint/correctness/noComponentHookFactories: built once for each flow
import { shallowEqual, useSelector } from "@xstate/react";
import type { AnyStateMachine, EventFrom, SnapshotFrom } from "xstate";
import { type FlowContext, useFlowContextOrThrow } from "./context";
import { asMachineSnapshot, type MachineSnapshotView, resolveStep } from "./meta";
import type { EventType, FlowController, FlowStateMeta, SendEvent } from "./types";

/** Re-renders its caller only when a selected value changes, or a field of a selected record. */
export const createUseFlowState = <TMachine extends AnyStateMachine>(flowContext: FlowContext<TMachine>) =>
  function useFlowState<T>(selector: (snapshot: SnapshotFrom<TMachine>) => T): T {
    const { actor } = useFlowContextOrThrow(flowContext, "useFlowState");
    return useSelector(actor, selector, shallowEqual);
  };

/** The meta of the current step, or an empty record if its state has none. */
export const createUseFlowMeta = <TMachine extends AnyStateMachine, TMeta extends FlowStateMeta>(
  flowContext: FlowContext<TMachine>,
) =>
  function useFlowMeta(): Partial<TMeta> {
    const { actor } = useFlowContextOrThrow(flowContext, "useFlowMeta");
    return useSelector(actor, (snapshot) => resolveStep<TMeta>(snapshot)?.meta ?? {}, shallowEqual);
  };

export const createUseFlowEvent = <TMachine extends AnyStateMachine>(flowContext: FlowContext<TMachine>) =>
  function useFlowEvent<TType extends EventType<TMachine>>(
    type: TType,
  ): SendEvent<EventFrom<TMachine>, TType> {
    const { actor } = useFlowContextOrThrow(flowContext, "useFlowEvent");
    const send = (payload?: object) => actor.send({ ...payload, type } as EventFrom<TMachine>);
    return send as SendEvent<EventFrom<TMachine>, TType>;
  };

export const createUseFlowController = <TMachine extends AnyStateMachine>(
  flowContext: FlowContext<TMachine>,
) =>
  function useFlowController(): FlowController<TMachine> {
    // `can` is a new function at each render, or the React Compiler would keep its answers from an earlier state.
    "use no memo";
    const { actor, controller } = useFlowContextOrThrow(flowContext, "useFlowController");
    useSelector(actor, (snapshot) => pickState(asMachineSnapshot(snapshot)), shallowEqual);
    return { ...controller, can: (event) => controller.can(event) };
  };

const pickState = ({ value, context, status }: MachineSnapshotView) => ({ value, context, status });
