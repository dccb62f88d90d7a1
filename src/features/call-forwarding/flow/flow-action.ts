import { type CallForwardingAction, isAction } from "./actions";

interface Route {
  pathname: string;
  segments: readonly string[];
  /** The route's own parameter. */
  action: unknown;
}

/** What the flow is opened for; null while its entry still has to find out. */
export function resolveFlowAction({ pathname, segments, action }: Route): CallForwardingAction | null {
  const segment = segments[segments.indexOf("call-forwarding") + 1];
  if (segments.includes("call-forwarding") && isAction(segment)) return segment;
  if (pathname.includes("/call-forwarding/disable")) return "disable";
  if (pathname.includes("/call-forwarding/enable")) return "enable";
  if (/^\/call-forwarding\/?$/.test(pathname)) return null;
  return isAction(action) ? action : "enable";
}
