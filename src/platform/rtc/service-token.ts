let latest: string | null = null;
let listener: ((token: string | null) => void) | undefined;

/** The app hands its call-service token to the phone, which keeps the line open with it for incoming calls. */
export function setServiceToken(token: string | null): void {
  latest = token;
  listener?.(token);
}

export function onServiceToken(callback: (token: string | null) => void): void {
  listener = callback;
  if (latest) callback(latest);
}
