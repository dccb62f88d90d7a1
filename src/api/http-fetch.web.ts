/**
 * Looks up `fetch` at each call, since tests and tools replace it. Drops `keepalive`, with which browsers refuse more
 * than 64 KB: a long list of analytics events is larger.
 */
export const httpFetch: typeof fetch = (input, init) =>
  fetch(input, init?.keepalive ? { ...init, keepalive: false } : init);
