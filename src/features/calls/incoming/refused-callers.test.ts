// @vitest-environment jsdom
import { beforeEach, expect, it, vi } from "vitest";
import { CallDirection, CallState } from "#/src/platform/rtc/contract";
import { ring, useRingerStore } from "#/src/platform/rtc/ringer";
import { seedCallEntry } from "../engine/build-call-entry";
import { announceEmergencyCall } from "../engine/start-call";
import { callActions, useCallStore } from "../engine/store";
import { CallKind } from "../engine/types";
import { keepLineFreeForHelp } from "./refused-callers";

const { Incoming, Outgoing } = CallDirection;
const MAYA = "+19175550142";

keepLineFreeForHelp();

const talk = (otherSideNumber: string, direction: CallDirection, state: CallState = CallState.Connected) =>
  callActions.addCall("a", seedCallEntry({ otherSideNumber, direction, state, callKind: CallKind.Relay }));

/** Lets somebody call from this number, and answers whether the call is declined. */
function isRefused(number: string): boolean {
  const decline = vi.fn();
  ring({ callId: "b", number, decline, answer: async () => {} });
  return decline.mock.calls.length > 0;
}

beforeEach(() => {
  useRingerStore.setState({ ringing: [] });
  callActions.resetStore();
});

it.each([
  ["while the user talks to help", () => talk("+1911", Outgoing), true],
  ["while help rings", () => talk("911", Outgoing, CallState.Ringing), true],
  ["after the call for help", () => talk("911", Outgoing, CallState.Ended), false],
  ["while the user talks to help that called back", () => talk("911", Incoming), false],
  ["while the user talks to a friend", () => talk(MAYA, Outgoing), false],
  ["from the press on that calls help", () => announceEmergencyCall("911"), true],
  ["once that press is taken back", () => announceEmergencyCall("911")(), false],
])("%s, is a caller refused? Help never is", (_when, begin, expected) => {
  begin();
  expect(isRefused(MAYA)).toBe(expected);
  expect(isRefused("911")).toBe(false);
});

it("refuses whoever rings already when help is called, and keeps no place for them on the screen", () => {
  const decline = vi.fn();
  talk(MAYA, Incoming, CallState.Ringing);
  callActions.setActiveCallId("a");
  ring({ callId: "a", number: MAYA, decline, answer: async () => {} });
  announceEmergencyCall("911");
  expect(decline).toHaveBeenCalled();
  expect(useCallStore.getState().activeCallId).toBeNull();
});
