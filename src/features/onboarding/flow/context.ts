/*
 * Hands the running machine of a flow to the components below its provider through a React
 * context, which is created per flow so that nested flows don't mix.
 */
import { type Context, createContext, use } from "react";
import type { Actor, AnyStateMachine } from "xstate";
import type { FlowController } from "./types";

/** One run of a flow's machine. */
export interface FlowRun<TMachine extends AnyStateMachine> {
  actor: Actor<TMachine>;
  controller: FlowController<TMachine>;
}

export type FlowContext<TMachine extends AnyStateMachine> = Context<FlowRun<TMachine> | null>;

export const createFlowContext = <TMachine extends AnyStateMachine>(): FlowContext<TMachine> =>
  createContext<FlowRun<TMachine> | null>(null);

export function useFlowContextOrThrow<TMachine extends AnyStateMachine>(
  flowContext: FlowContext<TMachine>,
  name: string,
): FlowRun<TMachine> {
  const value = use(flowContext);
  // The default of null marks a missing provider, so the hook fails here under its own name and
  // not later on an absent actor.
  if (!value) {
    throw new Error(
      `${name} must be called inside <Flow.Provider>. Did you forget to mount the provider in your route group layout?`,
    );
  }
  return value;
}
