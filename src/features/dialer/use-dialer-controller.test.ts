// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { wait } from "#/packages/core/wait";
import { startCall } from "#/src/features/calls";
import { useDialerController } from "./use-dialer-controller";

const backend = vi.hoisted(() => ({
  recentNumber: "+12125550143",
  answer: undefined as Promise<string> | undefined,
}));

vi.mock("#/src/features/calls", () => ({
  CallKind: { Relay: "relay" },
  startCall: vi.fn(async () => {}),
  useCallStore: () => false,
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
  Object.assign(backend, { recentNumber: "+12125550143", answer: undefined });
});
afterEach(cleanup);

it.each([
  ["2125550143", ""],
  ["911", "911"],
  ["+1911", ""],
])("calls %s and then shows %j", async (number, left) => {
  const { dialer, dial, call } = open();
  dial(number);
  await call();
  expect(startCall).toHaveBeenCalledExactlyOnceWith("relay", number, "dialer");
  expect(dialer.current.rawValue).toBe(left);
});

it("brings the last recent number back whole or not at all, and calls it at the next press", async () => {
  const { dialer, call } = open();
  await call();
  expect(dialer.current.value).toBe("+1 (212) 555-0143");
  expect(startCall).not.toHaveBeenCalled();
  await call();
  expect(startCall).toHaveBeenCalledWith("relay", "+12125550143", "dialer");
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
