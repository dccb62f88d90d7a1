/** The router opens the root for the link that launched the app and ignores later ones: links go through `dispatch`. */
export const redirectDeepLinkSystemPath = ({ initial }: { path: string; initial: boolean }): string | null =>
  initial ? "/" : null;
