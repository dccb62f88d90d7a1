/**
 * Looked up at each call: tests and tools replace the global. A browser refuses to keep more than 64 KB alive beyond
 * the page, which a long list of events exceeds.
 */
export const httpFetch: typeof fetch = (input, init) =>
  fetch(input, init?.keepalive ? { ...init, keepalive: false } : init);
