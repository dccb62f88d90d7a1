import { afterEach, beforeEach, describe, expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { toast } from "#/src/design-system/toast";
import { MavuRtc } from "#/src/platform/rtc";
import { type AudioDevice, AudioDeviceType, CallState } from "#/src/platform/rtc/contract";
import { createPermissionRecord, usePermissionsStore } from "#/src/services/permissions";
import { seedCallEntry } from "../../engine/build-call-entry";
import { callActions, useCallStore } from "../../engine/store";
import { type CallEntry, CallKind } from "../../engine/types";
import { useCallActions } from "./use-call-actions";
import { toggleAudioRoute } from "./use-call-audio";
import { toggleCaptions } from "./use-call-captions";
import { createHoldControls } from "./use-call-hold";
import { createLanguageControls } from "./use-call-language";
import { createMuteControls } from "./use-call-mute";
import { useKeyboardTyping } from "./use-keyboard-typing";

const putCall = (callId: string, fields: Partial<CallEntry> = {}) =>
  callActions.addCall(
    callId,
    seedCallEntry({
      otherSideNumber: "+12125550123",
      callKind: CallKind.Relay,
      state: CallState.Connected,
      ...fields,
    }),
  );

const active = () => useCallStore.getState().calls.get(useCallStore.getState().activeCallId ?? "");

/** Replaces a method of the line by one whose requests the test settles itself. */
function heldBack(method: "setMicrophoneMuted" | "changeLanguage" | "holdCall" | "resumeCall") {
  const requests: { resolve: () => void; reject: (error: Error) => void }[] = [];
  const spy = vi
    .spyOn(MavuRtc, method)
    .mockImplementation(() => new Promise<void>((resolve, reject) => requests.push({ resolve, reject })));
  return { requests, spy };
}

beforeEach(() => {
  createTestBackend({});
  callActions.resetStore();
  putCall("a");
  callActions.setActiveCallId("a");
  usePermissionsStore.setState({ statuses: createPermissionRecord("granted") });
});
afterEach(() => vi.restoreAllMocks());

it("switches captions off before the call has an id, and on again when that is refused", async () => {
  putCall("pending-outgoing-1");
  callActions.setActiveCallId("pending-outgoing-1");
  const set = vi.spyOn(MavuRtc, "setCaptionsState").mockRejectedValue(new Error("refused"));
  const toggled = toggleCaptions();
  expect(active()?.ccEnabled).toBe(false);
  await toggled;
  expect(set).toHaveBeenCalledWith("pending-outgoing-1", "off");
  expect(active()?.ccEnabled).toBe(true);
});

it("sends a text that is too long for the line in several messages, cut between words", async () => {
  const send = vi.spyOn(MavuRtc, "sendChatMessage").mockImplementation(async (_, text) => {
    if (text.length > 10_000) throw new Error("refused");
    return { messageId: text.slice(0, 9), sender: "" };
  });
  const text = Array.from({ length: 3000 }, (_, index) => `${1000 + index}😀`).join(" ");
  await useCallActions().sendMessage(text);
  const sent = send.mock.calls.map(([, piece]) => piece);
  expect(sent.map((piece) => piece.trim()).join(" ")).toBe(text);
  await useCallActions().sendMessage("x".repeat(10_000));
  expect(send).toHaveBeenCalledTimes(sent.length + 1);
});

it("puts a long text back as it was typed when the line refuses it, and says so once", async () => {
  vi.spyOn(MavuRtc, "sendChatMessage").mockRejectedValue(new Error("refused"));
  const tell = vi.spyOn(toast, "error");
  const text = Array.from({ length: 5000 }, (_, index) => 1000 + index).join(" ");
  await useCallActions().sendMessage(text);
  expect(active()).toMatchObject({ draft: text, messages: { size: 0 } });
  expect(tell).toHaveBeenCalledTimes(1);
});

it("shows pressed digits at once, though the line is away", () => {
  vi.spyOn(MavuRtc, "sendDTMF").mockReturnValue(new Promise(() => {}));
  const { sendDtmf } = useCallActions();
  for (const digit of "12#") void sendDtmf(digit);
  expect([...(active()?.messages.values() ?? [])].map(({ text }) => text)).toEqual(["12#"]);
});

it("takes back the digits that couldn't be sent, and only them", async () => {
  const send = vi.spyOn(MavuRtc, "sendDTMF").mockResolvedValue({ messageId: "", sender: "" });
  const { sendDtmf } = useCallActions();
  const shown = () => [...(active()?.messages.values() ?? [])].map(({ text }) => text);
  send.mockRejectedValueOnce(new Error("refused"));
  await sendDtmf("1");
  expect(shown()).toEqual([]);
  await sendDtmf("1");
  send.mockRejectedValueOnce(new Error("refused"));
  await Promise.all([sendDtmf("2"), sendDtmf("3")]);
  expect(shown()).toEqual(["13"]);
});

describe("muting", () => {
  it("keeps the last choice when an earlier one fails late", async () => {
    const { requests } = heldBack("setMicrophoneMuted");
    const { toggleMute } = createMuteControls();
    const first = toggleMute();
    const second = toggleMute();
    requests[0]?.reject(new Error("late"));
    await first;
    expect(active()?.mute).toBe(false);
    requests[1]?.reject(new Error("refused"));
    await second;
    expect(active()?.mute).toBe(true);
  });

  it("needs the microphone, and reaches a call without an id", async () => {
    const { requests, spy } = heldBack("setMicrophoneMuted");
    const { toggleMute } = createMuteControls();
    usePermissionsStore.setState({ statuses: createPermissionRecord("limited") });
    await toggleMute();
    expect(spy).not.toHaveBeenCalled();
    usePermissionsStore.setState({ statuses: createPermissionRecord("granted") });
    putCall("pending-outgoing-1");
    callActions.setActiveCallId("pending-outgoing-1");
    void toggleMute();
    expect(spy).toHaveBeenCalledWith("", true);
    requests[0]?.resolve();
  });
});

it("tells the line what was typed", () => {
  const send = vi.spyOn(MavuRtc, "sendKeyboardTyping").mockResolvedValue();
  const { onTextChange, syncText } = useKeyboardTyping();
  for (const text of ["Hi", "Hi!", "Hi!", "Hi", "Ho", ""]) onTextChange(text);
  expect(send.mock.calls.map(([, , change]) => change)).toEqual(["Hi", "!", "backspace", "o", "backspace"]);
  onTextChange("Thanks");
  syncText("");
  onTextChange("");
  expect(send).toHaveBeenCalledTimes(6);
});

describe("swapping calls", () => {
  beforeEach(() => putCall("b", { isOnHold: true }));

  it("asks for one swap at a time, and goes back when the other call can't be resumed", async () => {
    const hold = heldBack("holdCall");
    const resume = vi.spyOn(MavuRtc, "resumeCall").mockImplementation(async (callId) => {
      if (callId === "b") throw new Error("gone");
    });
    const { swapCalls } = createHoldControls();
    const swapped = swapCalls();
    void swapCalls();
    hold.requests[0]?.resolve();
    await swapped;
    expect(hold.spy).toHaveBeenCalledTimes(1);
    expect(resume.mock.calls).toEqual([["b"], ["a"]]);
  });

  it("leaves the other call alone when this one can't be held", async () => {
    vi.spyOn(MavuRtc, "holdCall").mockRejectedValue(new Error("refused"));
    const resume = vi.spyOn(MavuRtc, "resumeCall").mockResolvedValue();
    await createHoldControls().swapCalls();
    expect(resume).not.toHaveBeenCalled();
  });
});

const { Bluetooth, Earpiece, Speaker, Wired } = AudioDeviceType;

it.each([
  { devices: [Speaker, Wired, Earpiece], from: Speaker, to: Earpiece },
  { devices: [Speaker, Wired], from: Speaker, to: Wired },
  { devices: [Speaker, Bluetooth], from: Speaker, to: undefined },
  { devices: [Bluetooth, Speaker], from: Bluetooth, to: Speaker },
  { devices: [Speaker], from: Speaker, to: undefined },
])("takes the sound from $from to $to", async ({ devices, from, to }) => {
  const audioDevices = devices.map((type): AudioDevice => ({ id: type, name: type, type, uid: "" }));
  callActions.setAudioDevices(
    audioDevices,
    audioDevices.find(({ type }) => type === from),
  );
  const select = vi.spyOn(MavuRtc, "selectAudioDevice").mockResolvedValue();
  await toggleAudioRoute();
  expect(select.mock.calls).toEqual(to ? [[to]] : []);
});

describe("changing the language", () => {
  const spanish = { id: "es-US", name: "Spanish (US)" };
  const french = { id: "fr-CA", name: "French (Canada)" };
  const notices = () => active()?.footerAccessories.map(({ text }) => text);

  it("offers another try after a failure, and gives up after two", async () => {
    vi.spyOn(MavuRtc, "changeLanguage").mockRejectedValue(new Error("refused"));
    const { changeLanguage, retryLanguageChange } = createLanguageControls();
    expect(await retryLanguageChange()).toBe("unavailable");
    expect(await changeLanguage(spanish)).toBe("failed");
    expect(notices()).toEqual(["Couldn't switch to Spanish."]);
    expect(await retryLanguageChange()).toBe("failed");
    expect(notices()).toEqual(["Couldn't switch. Continuing in your current language"]);
    expect(active()).toMatchObject({ languageOverride: null, pendingLanguageRetry: null });
  });

  it("makes one change at a time, and none to the language the call is in", async () => {
    const { requests, spy } = heldBack("changeLanguage");
    const { changeLanguage } = createLanguageControls();
    const first = changeLanguage(spanish);
    expect(active()?.languageOverride).toBe("es-US");
    expect(await changeLanguage(french)).toBe("in-flight");
    requests[0]?.resolve();
    expect(await first).toBe("applied");
    expect(await changeLanguage(spanish)).toBe("applied");
    expect(spy).toHaveBeenCalledTimes(1);
    expect(active()?.messages.last?.text).toBe("Language changed to Spanish (US)");
    expect(active()?.messages.size).toBe(1);
  });
});
