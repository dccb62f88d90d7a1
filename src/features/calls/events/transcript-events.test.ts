import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { getSettingsQueryKey, getUserQueryKey } from "#/src/api/options";
import { createTestBackend } from "#/src/api/testing";
import { CallDirection, CallState, ParticipantState, SipCallStatus } from "#/src/platform/rtc/contract";
import { usePermissionsStore } from "#/src/services/permissions";
import { seedCallEntry } from "../engine/build-call-entry";
import { callActions, useCallStore } from "../engine/store";
import { type CallEntry, CallFooterAccessoryId, CallKind, MessageKind } from "../engine/types";
import { installCallListeners } from "./call-listeners";
import { followMicrophonePermission } from "./call-media";
import { clearDetectedLanguagePrompt, showLanguageChangeRevertPrompt } from "./language-prompts";
import { emit, resetLine, rtc, say } from "./test-line";

vi.mock("#/src/platform/rtc", async () => ({ MavuRtc: (await import("./test-line")).rtc }));

const ANN = "+12125550123";
const ANNS_PHONE = `sip_${ANN}_x`;
const MYSELF = "user_me_x";

const entry = () => useCallStore.getState().calls.get("a") as CallEntry;
const messages = () => [...entry().messages.values()];
const notices = () => entry().footerAccessories.map(({ text }) => text);

beforeEach(() => {
  const { client, queryClient } = createTestBackend({ "GET /content/service-providers": [] });
  queryClient.setQueryData(getUserQueryKey({ client }), { id: "me", country_code: "US" });
  queryClient.setQueryData(getSettingsQueryKey({ client }), { speech_to_text: "en-US" });
  resetLine();
  installCallListeners();
  callActions.resetStore();
  callActions.addCall(
    "a",
    seedCallEntry({
      otherSideNumber: ANN,
      callKind: CallKind.Relay,
      state: CallState.Connected,
      direction: CallDirection.Incoming,
    }),
  );
  callActions.setActiveCallId("a");
});
afterEach(() => void vi.useRealTimers());

it("tells the user's own speech from the other party's, and revises a line in its place", () => {
  say("a", "I am", MYSELF, "1");
  say("a", "Good", ANNS_PHONE, "2");
  say("a", "I am here", MYSELF, "1");
  expect(messages()).toMatchObject([
    { kind: MessageKind.Nst, text: "I am here", sender: "me" },
    { kind: MessageKind.Segment, text: "Good", sender: ANN, showSpeakerTitle: false },
  ]);
});

it("names the speaker once several are on the call, but never changes its mind about a line", async () => {
  say("a", "Hello", ANNS_PHONE, "1");
  const party = { state: ParticipantState.Active, sipCallStatus: SipCallStatus.Active };
  emit("onParticipantsChange", "a", [
    { ...party, identity: ANNS_PHONE, phoneNumber: ANN },
    { ...party, identity: "sip_+13125550107_y", phoneNumber: "+13125550107" },
  ]);
  await vi.waitFor(() => expect(entry().participants.size).toBe(2));
  say("a", "Hello there", ANNS_PHONE, "1");
  say("a", "Hi Ann", "sip_+13125550107_y", "2");
  expect(messages()).toMatchObject([{ showSpeakerTitle: false }, { showSpeakerTitle: true }]);
});

it("fetches what was missed after a reconnect: own speech stays own, lines in doubt stay in doubt", async () => {
  vi.useFakeTimers({ now: 10_000 });
  emit("onLanguageDetected", "a", "es-US");
  say("a", "Hola", ANNS_PHONE, "1");
  emit("onCallReconnecting", "a", "network");
  expect(entry().isReconnecting).toBe(true);

  const line = { isFinal: true, trackId: "track" };
  rtc.getTranscriptHistory.mockRejectedValueOnce(new Error("not there yet")).mockResolvedValue([
    { ...line, segmentId: "1", text: "Hola, Ann", sender: ANNS_PHONE, startTime: 9_000 },
    { ...line, segmentId: "2", text: "Are you there?", sender: MYSELF, startTime: 10_100 },
  ]);
  emit("onCallReconnected", "a");
  expect(entry().isReconnecting).toBe(false);
  await vi.advanceTimersByTimeAsync(2500);
  expect(rtc.getTranscriptHistory.mock.calls).toEqual([
    ["a", "1"],
    ["a", "1"],
  ]);
  expect(messages()).toMatchObject([
    { text: "Hola, Ann", uncertainSince: 10_000, createdAt: 10_000 },
    { kind: MessageKind.Nst, text: "Are you there?", sender: "me" },
  ]);
});

it("doesn't ask for missed lines once the call is no longer on screen", async () => {
  vi.useFakeTimers();
  emit("onCallReconnected", "a");
  callActions.setActiveCallId(null);
  await vi.advanceTimersByTimeAsync(3000);
  expect(rtc.getTranscriptHistory).not.toHaveBeenCalled();
});

it("offers the language it hears, one prompt at a time, and keeps other notices in place", () => {
  const failure = {
    id: CallFooterAccessoryId.LanguageChangeFailed,
    text: "failed",
    icon: "translate",
  } as const;
  callActions.updateCall("a", { footerAccessories: [failure] });
  for (const ignored of ["en-US", "tlh", "es-us"]) emit("onLanguageDetected", "a", ignored);
  expect(notices()).toEqual(["failed"]);

  showLanguageChangeRevertPrompt("a", { id: "en-US", name: "English (US)" });
  emit("onLanguageDetected", "a", "es-US");
  const since = entry().uncertainCaptionsSince;
  emit("onLanguageDetected", "a", "zh-HK");
  expect(notices()).toEqual(["failed", "Chinese detected. Tap to switch"]);
  expect(entry().uncertainCaptionsSince).toBe(since);

  emit("onLanguageDetectionCleared", "a", "es-US");
  expect(entry().detectedLanguage?.id).toBe("zh-HK");
  clearDetectedLanguagePrompt("a");
  expect(notices()).toEqual(["failed", "Switch back to English"]);
  expect(entry().uncertainCaptionsSince).toBeNull();
});

it("finds a call still under its placeholder when a language is heard", () => {
  callActions.replaceCallId("a", "pending-outgoing-1", {
    callResult: { ...entry().callResult, callId: "a" },
  });
  emit("onLanguageDetected", "a", "es-US");
  expect(useCallStore.getState().calls.get("pending-outgoing-1")?.detectedLanguage?.id).toBe("es-US");
});

it("keeps the user's own mute through a hold, and a duration that only grows", () => {
  for (const seconds of [12, 11, 13, 9]) emit("onCallDurationChanged", "a", seconds);
  expect(entry().elapsed).toBe(13);
  emit("onCallHoldChanged", "a", true);
  emit("onMicrophoneMuteChanged", "a", true);
  expect(entry()).toMatchObject({ isOnHold: true, mute: false });
});

it("asks for the microphone where a call comes in without it, and marks it missing in a call", () => {
  emit("onMicrophonePermissionMissing", "unknown");
  expect(useCallStore.getState().callPreflightBlockerState).toEqual({
    type: "microphone-permission",
    context: "incoming",
  });
  emit("onMicrophonePermissionMissing", "a");
  expect(entry()).toMatchObject({ micDisabled: true, mute: true });

  const stop = followMicrophonePermission();
  const { statuses } = usePermissionsStore.getState();
  usePermissionsStore.setState({ statuses: { ...statuses, microphone: "granted" } });
  expect(entry()).toMatchObject({ micDisabled: false, mute: true });
  stop();
});
