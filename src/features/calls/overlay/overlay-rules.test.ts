import { describe, expect, it } from "vitest";
import { AudioDeviceType, CallDirection, CallEndReason, CallState } from "#/src/platform/rtc/contract";
import { type CallErrorReason, ValidationErrorCode } from "../engine/types";
import { getCallErrorPresentation } from "./call-error-context";
import { getCallOverlayState } from "./call-overlay-state";
import { shouldKeepRelayCallAwake } from "./relay-call-keep-awake";
import { shouldStepAside } from "./steps-aside";

const { Initiating, Ringing, Connecting, Connected, Ended } = CallState;
const { Incoming, Outgoing } = CallDirection;

it.each([
  [Outgoing, Initiating, {}, "connecting"],
  [Outgoing, Ringing, {}, "connecting"],
  [Outgoing, Connected, {}, "active"],
  [Outgoing, Connected, { isEnding: true }, "ended"],
  [Outgoing, Ended, {}, "ended"],
  [Incoming, Ringing, {}, "hidden"],
  [Incoming, Ringing, { hasShownCallScreen: true }, "active"],
  [Incoming, Connecting, {}, "active"],
  [Incoming, Initiating, {}, "connecting"],
])("an %s call that is %s %o is %s", (direction, state, fields, overlayState) => {
  const activeCall = { direction, state, hasShownCallScreen: false, ...fields };
  expect(getCallOverlayState({ activeCall })).toBe(overlayState);
});

describe("stepping aside", () => {
  const tab = { path: "/recents", params: "{}" };
  const support = { path: "/support", params: "{}" };

  it.each([
    ["for a route that the ended call opened", support, tab, false, true],
    ["for the steps of a form", { path: "/compliance/sign-content", params: "{}" }, tab, false, true],
    ["never from a live call", support, tab, true, false],
    ["not for a route that was open before", support, support, false, false],
    [
      "for that route when it is opened for something else",
      { ...support, params: '{"mode":"new"}' },
      support,
      false,
      true,
    ],
    ["not for another tab", { path: "/contacts", params: "{}" }, tab, false, false],
    ["not for a route that only begins alike", { path: "/supporters", params: "{}" }, tab, false, false],
  ])("%s", (_, place, placeBefore, isLive, expected) => {
    expect(shouldStepAside({ isLive, place, placeBefore })).toBe(expected);
  });
});

it.each([
  [Connected, AudioDeviceType.Speaker, false, true],
  [Ringing, AudioDeviceType.Bluetooth, false, true],
  [Connected, AudioDeviceType.Earpiece, false, false],
  [Connected, undefined, false, false],
  [Connected, AudioDeviceType.Speaker, true, false],
  [Ended, AudioDeviceType.Speaker, false, false],
])(
  "a call that is %s over %s (ending: %s) keeps the screen on: %s",
  (callState, type, isEnding, expected) => {
    expect(shouldKeepRelayCallAwake({ callState, isEnding, selectedAudioDevice: { type } })).toBe(expected);
  },
);

it.each<[CallErrorReason, number | undefined, string, boolean]>([
  [{ type: "code", code: ValidationErrorCode.NetworkError }, 5, "Call Failed: Bad Connection", false],
  [{ type: "code", code: ValidationErrorCode.PhoneNumberRejected }, 1, "Call Failed: Invalid Number", false],
  [{ type: "endReason", endReason: CallEndReason.Timeout }, 1, "No Answer", false],
  [{ type: "endReason", endReason: CallEndReason.System }, undefined, "Connection Failed. Try again", false],
  [{ type: "code", code: ValidationErrorCode.ServiceUnavailable }, 2, "Connection Failed. Try again", false],
  [{ type: "code", code: ValidationErrorCode.ServiceUnavailable }, 3, "Connection Failed", true],
])("%o after %s attempts reads %s", (reason, attempts, title, showContactSupport) => {
  expect(getCallErrorPresentation(reason, attempts)).toEqual({ title, showContactSupport });
});
