// Stub: replaced by its owner.
/** Deep links are dispatched by the link handler; the router only opens the root for the link that launched the app. */
export function redirectDeepLinkSystemPath({ initial }: { path: string; initial: boolean }): string | null {
  return initial ? "/" : null;
}
