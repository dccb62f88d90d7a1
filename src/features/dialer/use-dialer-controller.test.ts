// @vitest-environment jsdom
import { act, cleanup, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { startCall } from "#/src/features/calls";
import { useDialerController } from "./use-dialer-controller";

const backend = vi.hoisted(() => ({ country: "US", recentNumber: "+12125550143" }));

vi.mock("expo-router", () => ({ router: { navigate: vi.fn() } }));
vi.mock("#/src/features/calls", async () => ({
  CallKind: { Relay: "relay" },
  startCall: vi.fn(async () => {}),
  isEmergencyNumber: (await import("#/src/features/calls/engine/emergency-number")).isEmergencyNumber,
}));
vi.mock("#/src/api/queries/calls", () => ({
  useRecentCalls: () => ({ data: [{ phone_number: backend.recentNumber }] }),
}));
vi.mock("#/src/api/queries/user", () => ({ useUserCountryCode: () => backend.country }));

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
  Object.assign(backend, { country: "US", recentNumber: "+12125550143" });
});
afterEach(cleanup);

it.each([
  ["US", "2125550143", ""],
  ["US", "911", "911"],
  ["US", "+1911", ""],
  ["GB", "999", "999"],
  ["IL", "101", "101"],
  ["JP", "119", "119"],
])("in %s calls %s and then shows %j", async (country, number, left) => {
  backend.country = country;
  const { dialer, dial, call } = open();
  dial(number);
  await call();
  expect(startCall).toHaveBeenCalledExactlyOnceWith("relay", number, "dialer");
  expect(dialer.current.rawValue).toBe(left);
});

it("keeps what is typed while a call is being placed", async () => {
  let settle = () => {};
  vi.mocked(startCall).mockImplementationOnce(() => new Promise<void>((resolve) => (settle = resolve)));
  const { dialer, dial, call } = open();
  dial("2125550143");
  await call();
  dial("9");
  await act(async () => settle());
  expect(dialer.current.rawValue).toBe("21255501439");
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
