/** Answers a fresh token. `wasRefused`: the service has refused the last one. */
export type TokenSource = (wasRefused: boolean) => Promise<string | undefined>;

let latest: TokenSource | null = null;
let listener: ((source: TokenSource | null) => void) | undefined;

/** Where the phone gets the token for its line, which it keeps open for incoming calls. Null closes the line. */
export function setServiceTokenSource(source: TokenSource | null): void {
  latest = source;
  listener?.(source);
}

export function onServiceTokenSource(callback: (source: TokenSource | null) => void): void {
  listener = callback;
  if (latest) callback(latest);
}
