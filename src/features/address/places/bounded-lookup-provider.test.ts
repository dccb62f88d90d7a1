/*
 * Checks the time limit and the passing on of aborts, with a client that never answers and a faked
 * clock. Each mocked call records its signal, which shows whether the request was taken back.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { boundedLookupProvider as provider } from "./bounded-lookup-provider";

/**
 * vi.mock is moved above the imports, so what its factory uses has to be hoisted as well.
 */
const { requests, neverAnswering } = vi.hoisted(() => {
  const requests: AbortSignal[] = [];
  return {
    requests,
    neverAnswering: (...args: unknown[]) => {
      // Relies on the signal being the last argument of every client function.
      requests.push(args.at(-1) as AbortSignal);
      return new Promise(() => {});
    },
  };
});

vi.mock("./client", () => ({
  fetchSuggestions: neverAnswering,
  fetchAddressFromCoordinates: neverAnswering,
  fetchAddressFromPlace: neverAnswering,
  fetchAddressFromQuery: neverAnswering,
  fetchAddressSuggestionsFromCoordinates: neverAnswering,
}));
beforeEach(() => {
  vi.useFakeTimers();
  requests.length = 0;
});
afterEach(() => void vi.useRealTimers());

test.each([
  ["a place", () => provider.fetchAddressFromPlace("p", "US"), null],
  ["typed text", () => provider.fetchAddressFromQuery("12 Main St", "US"), null],
  ["a position", () => provider.fetchAddressSuggestionsFromCoordinates(1, 2, "US"), []],
])("a search for %s that takes too long finds nothing, and is taken back", async (_, search, nothing) => {
  const found = search();
  // One millisecond short of the limit the request must still be running.
  await vi.advanceTimersByTimeAsync(7999);
  expect(requests[0]?.aborted).toBe(false);
  await vi.advanceTimersByTimeAsync(1);
  expect(await found).toEqual(nothing);
  expect(requests[0]?.aborted).toBe(true);
});

test("suggestions that take too long are a failure, not an address unknown", async () => {
  // The expectation is attached before the clock moves; otherwise the rejection would occur with
  // nobody handling it.
  const failure = expect(provider.fetchSuggestions("12 Main", "US")).rejects.toMatchObject({
    name: "TimeoutError",
  });
  await vi.advanceTimersByTimeAsync(8000);
  await failure;
  expect(requests[0]?.aborted).toBe(true);
});

test("a search that the screen takes back is taken back from the service, now or before it began", () => {
  const screen = new AbortController();
  void provider.fetchSuggestions("12 Main", "US", screen.signal);
  expect(requests[0]?.aborted).toBe(false);
  screen.abort();
  // This signal is already aborted, so no abort event will follow.
  void provider.fetchSuggestions("12 Main St", "US", screen.signal);
  expect(requests.map(({ aborted }) => aborted)).toEqual([true, true]);
});
