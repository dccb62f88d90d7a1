/** Looked up at each call: tests and tools replace the global. */
export const httpFetch: typeof fetch = (input, init) => fetch(input, init);
