import { type Context, createContext, use } from "react";
import type { Actor, AnyStateMachine } from "xstate";

export type FlowContext<TMachine extends AnyStateMachine> = Context<{ actor: Actor<TMachine> } | null>;

export const createFlowContext = <TMachine extends AnyStateMachine>(): FlowContext<TMachine> =>
  createContext<{ actor: Actor<TMachine> } | null>(null);

export function useFlowContextOrThrow<TMachine extends AnyStateMachine>(
  flowContext: FlowContext<TMachine>,
  name: string,
): { actor: Actor<TMachine> } {
  const value = use(flowContext);
  if (!value) {
    throw new Error(
      `${name} must be called inside <Flow.Provider>. Did you forget to mount the provider in your route group layout?`,
    );
  }
  return value;
}
