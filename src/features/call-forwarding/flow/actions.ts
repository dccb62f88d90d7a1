import type { BaseCallForwardingAction } from "#/src/services/call-forwarding/carrier";

const ACTIONS = ["enable", "disable", "reset-enable", "reset-disable", "delete-account"] as const;
/** What the flow was opened for. */
export type CallForwardingAction = (typeof ACTIONS)[number];

export const isAction = (value: unknown): value is CallForwardingAction =>
  (ACTIONS as readonly unknown[]).includes(value);

export const getBaseCallForwardingAction = (action: CallForwardingAction): BaseCallForwardingAction =>
  action === "enable" || action === "reset-enable" ? "enable" : "disable";

/** The screen on which the flow begins. */
export const setupScreenOf = (action: CallForwardingAction) =>
  `/call-forwarding/${getBaseCallForwardingAction(action)}` as const;

type Step = "verifying" | "success" | "failure" | "troubleshoot";

/** A step that knows its action also when it is the first to be opened, as after a reload. */
export const withFlowAction = <Name extends Step>(
  pathname: `/call-forwarding/${Name}`,
  action: CallForwardingAction,
) => ({ pathname, params: { action } }) as const;
