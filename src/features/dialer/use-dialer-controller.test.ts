// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { wait } from "#/packages/core/wait";
import { startCall } from "#/src/features/calls";
import { useDialerController } from "./use-dialer-controller";

const backend = vi.hoisted(() => ({
  activeCallId: "placed" as string | null,
  recentNumber: "+12125550143",
  answer: undefined as Promise<string> | undefined,
}));

vi.mock("#/src/features/calls", () => ({
  CallKind: { Relay: "relay" },
  startCall: vi.fn(async () => {}),
  useCallStore: Object.assign(() => false, { getState: () => backend }),
}));
vi.mock("#/src/api/queries/calls", () => ({
  useRecentCalls: () => ({
    data: [{ phone_number: backend.recentNumber }],
    isFetching: backend.answer !== undefined,
    refetch: async () => ({ data: [{ phone_number: await backend.answer }] }),
  }),
}));

const onRefuse = vi.fn();

function open() {
  const { result } = renderHook(() => useDialerController(onRefuse));
  const dial = (keys: string) =>
    act(() => {
      for (const key of keys) result.current.appendKey(key);
    });
  const call = () => act(async () => result.current.call());
  return { dialer: result, dial, call };
}

beforeEach(() => {
  vi.clearAllMocks();
  Object.assign(backend, { activeCallId: "placed", recentNumber: "+12125550143", answer: undefined });
});
afterEach(cleanup);

it.each([
  ["2125550143", "placed", ""],
  ["2125550143", "refused", "2125550143"],
  ["911", "placed", "911"],
  ["+1911", "placed", ""],
])("calls %s, which is %s, and then shows %j", async (number, outcome, left) => {
  if (outcome === "refused") backend.activeCallId = null;
  const { dialer, dial, call } = open();
  dial(number);
  await call();
  expect(startCall).toHaveBeenCalledExactlyOnceWith("relay", number, "dialer");
  expect(dialer.current.rawValue).toBe(left);
});

it("brings the last recent number back whole or not at all, and calls it at a press for what can be seen", async () => {
  vi.useFakeTimers();
  const { dialer, call } = open();
  await call();
  expect(dialer.current.value).toBe("+1 (212) 555-0143");
  vi.advanceTimersByTime(400);
  await call();
  expect(startCall).not.toHaveBeenCalled();
  vi.advanceTimersByTime(200);
  await call();
  expect(startCall).toHaveBeenCalledWith("relay", "+12125550143", "dialer");
  vi.useRealTimers();
  cleanup();

  backend.recentNumber = "+123456789012345";
  const next = open();
  await next.call();
  expect(next.dialer.current.rawValue).toBe("");
  expect(onRefuse).toHaveBeenCalledOnce();
});

it.each([
  { after: 1000, number: "+13475550121" },
  { after: 5000, number: "+12125550143" },
])("waits for the latest call's number, but not for ever: $after ms", async ({ after, number }) => {
  vi.useFakeTimers();
  backend.answer = wait(after).then(() => "+13475550121");
  const { dialer, call } = open();
  await call();
  await call();
  expect(dialer.current.rawValue).toBe("");
  await act(() => vi.advanceTimersByTimeAsync(2000));
  expect(dialer.current.rawValue).toBe(number);
  expect(startCall).not.toHaveBeenCalled();
  vi.useRealTimers();
});

it("brings back what it knows at once while the phone is offline", async () => {
  vi.spyOn(navigator, "onLine", "get").mockReturnValue(false);
  backend.answer = new Promise(() => {});
  const { dialer, call } = open();
  await call();
  expect(dialer.current.rawValue).toBe("+12125550143");
  vi.restoreAllMocks();
});
