import { fetch as nativeFetch } from "expo/fetch";

/** The phone's HTTP client as a standard `fetch`: only the name of its abort errors has to be corrected. */
export const httpFetch = (async (input: RequestInfo | URL, init?: RequestInit) => {
  const signal = init?.signal ?? (input instanceof Request ? input.signal : undefined);
  try {
    return await nativeFetch(input as string, init as Parameters<typeof nativeFetch>[1]);
  } catch (error) {
    if (!signal?.aborted) throw error;
    throw Object.assign(new Error("The request was aborted", { cause: error }), { name: "AbortError" });
  }
}) as typeof fetch;
