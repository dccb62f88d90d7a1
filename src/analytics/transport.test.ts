import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { tracked } from "./test-events";
import { BackendBatchTransport, type RetryState } from "./transport";

const NOW = 1_700_000_000_000;

beforeEach(() => vi.useFakeTimers({ now: NOW }));
afterEach(() => void vi.useRealTimers());

const events = (count: number) => Array.from({ length: count }, (_, index) => tracked("e", {}, `e${index}`));

function setUp(stored: RetryState | null = null) {
  let state = stored;
  const request = vi.fn<(url: string, init: RequestInit) => Promise<Response>>();
  const onDrop = vi.fn();
  const create = () =>
    new BackendBatchTransport({
      endpoint: "https://analytics.test/batch",
      fetch: request,
      getAuthToken: async () => "jwt",
      getHeaders: () => ({ "X-Analytics-Key": "key" }),
      retryStateStorage: {
        get: () => state,
        set: (next) => {
          state = next;
        },
        clear: () => {
          state = null;
        },
      },
      onDrop,
    });
  const answer = (status: number, headers?: HeadersInit) =>
    request.mockImplementationOnce(async () => new Response(null, { status, headers }));
  const headers = (call: number) => new Headers(request.mock.calls[call]?.[1].headers);
  return { create, answer, request, onDrop, headers, state: () => state };
}

test("each batch gets its own outcome: delivered, refused for good, or kept for a later try", async () => {
  const { create, answer, request, onDrop, headers, state } = setUp();
  const transport = create();
  for (const status of [200, 400, 503]) answer(status);
  const result = await transport.send(events(250));
  expect(request.mock.calls.map(([, init]) => JSON.parse(String(init.body)).batch.length)).toEqual([
    100, 100, 50,
  ]);
  expect(headers(0).get("Authorization")).toBe("Bearer jwt");
  expect(headers(0).has("X-Retry-Count")).toBe(false);
  expect(result.deliveredMessageIds).toHaveLength(100);
  expect(result.droppedMessageIds?.[0]).toBe("e100");
  expect(onDrop).toHaveBeenCalledExactlyOnceWith(100, "permanent");
  const wait = (state()?.waitUntilTime ?? 0) - NOW;
  expect(wait).toBeGreaterThanOrEqual(1000);
  expect(wait).toBeLessThanOrEqual(1200);

  // Neither the wait nor the count is lost when the app is restarted.
  const restarted = create();
  expect(await restarted.send(events(1))).toEqual({});
  expect(request).toHaveBeenCalledTimes(3);
  vi.advanceTimersByTime(1200);
  answer(200);
  await restarted.send(events(1));
  expect(headers(3).get("X-Retry-Count")).toBe("1");
  expect(state()).toBeNull();
});

test.each([
  ["120", 120_000],
  ["900", 300_000],
  [null, 300_000],
  ["soon", 300_000],
  [new Date(NOW + 10_000).toUTCString(), 10_000],
  [new Date(NOW - 10_000).toUTCString(), 0],
])("a busy server that says %s is left alone for %i ms", async (retryAfter, wait) => {
  const { create, answer, state } = setUp();
  answer(429, retryAfter === null ? {} : { "Retry-After": retryAfter });
  await create().send(events(1));
  expect(state()?.waitUntilTime).toBe(NOW + wait);
});

test("the sixth failure in a row gives the events up, and so does the first after a day", async () => {
  const { create, request, onDrop, state } = setUp();
  const transport = create();
  request.mockRejectedValue(new TypeError("offline"));
  for (let failure = 1; failure <= 5; failure++) {
    expect((await transport.send(events(2))).droppedMessageIds).toEqual([]);
    vi.advanceTimersByTime(60_000);
  }
  expect((await transport.send(events(2))).droppedMessageIds).toEqual(["e0", "e1"]);
  expect(onDrop).toHaveBeenCalledExactlyOnceWith(2, "retry_limit");
  expect(state()).toBeNull();

  const old = setUp({ waitUntilTime: 0, retryCount: 1, firstFailureTime: Date.now() - 86_400_001 });
  old.answer(500);
  await old.create().send(events(1));
  expect(old.onDrop).toHaveBeenCalledWith(1, "retry_limit");
});

test("an upload that never answers does not hold back the next", async () => {
  const { create, request, state } = setUp();
  request.mockImplementationOnce(
    (_url, { signal }) =>
      new Promise((_, reject) => signal?.addEventListener("abort", () => reject(signal.reason))),
  );
  const sent = create().send(events(1));
  await vi.advanceTimersByTimeAsync(30_000);
  await sent;
  expect(state()?.retryCount).toBe(1);
});
