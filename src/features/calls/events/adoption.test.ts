import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { logger } from "#/src/foundation/logger";
import { CallDirection, CallState } from "#/src/platform/rtc/contract";
import { endCall } from "../engine/end-call";
import { callActions, useCallStore } from "../engine/store";
import { handleNativeCallAction } from "./adoption";
import { installCallListeners } from "./call-listeners";
import { emit, putCall, report, resetLine, rtc } from "./test-line";

vi.mock("#/src/platform/rtc", async () => ({ MavuRtc: (await import("./test-line")).rtc }));

const ANN = "+12125550123";
const state = () => useCallStore.getState();
const shown = () => state().calls.get(state().activeCallId ?? "");
const open = (number = ANN) => handleNativeCallAction({ pathParams: { number }, queryParams: {} }, logger);

beforeEach(() => {
  vi.useFakeTimers();
  resetLine();
  installCallListeners();
  callActions.resetStore();
});
afterEach(() => void vi.useRealTimers());

it("shows a call from the phone's own dialer at once and binds it when the line has it", async () => {
  expect(open()).toBe(true);
  expect(shown()).toMatchObject({ state: CallState.Initiating, originScreen: "native-dialer" });
  await vi.advanceTimersByTimeAsync(500);
  // The app wasn't running yet when the line sent the call's events.
  putCall("dialer-1", "(212) 555-0123", { state: CallState.Connected });
  await vi.advanceTimersByTimeAsync(400);
  expect(state()).toMatchObject({ activeCallId: "dialer-1", calls: { size: 1 } });
  expect(shown()).toMatchObject({ originScreen: "native-dialer", startTime: expect.any(Number) });
});

it("lets go of a call that the user hangs up before the line has it", async () => {
  open();
  await endCall();
  putCall("dialer-2", ANN);
  report("dialer-2", CallState.Ringing);
  expect(state().activeCallId).toBeNull();
  await vi.advanceTimersByTimeAsync(400);
  expect(rtc.endCall).toHaveBeenCalledWith("dialer-2");
  expect(state().calls.size).toBe(0);
});

it("gives up after ten seconds without a call", async () => {
  open();
  await vi.advanceTimersByTimeAsync(11_000);
  expect(state()).toMatchObject({ activeCallId: null, calls: { size: 0 } });
});

it("leaves a call with somebody else alone, and refuses a link without a number", () => {
  putCall("busy", "+13125550107", { direction: CallDirection.Incoming });
  emit("onIncomingCallAnswered", "busy");
  expect(open()).toBe(true);
  expect(state()).toMatchObject({ activeCallId: "busy", calls: { size: 1 } });
  expect(open("")).toBe(false);
});
