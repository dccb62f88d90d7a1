// Stub: replaced by its owner.
/** The name of the route on screen; the root layout keeps it, and the foreground policy reads it. */
export const currentRouteRef = { current: "" };
