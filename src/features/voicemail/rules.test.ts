import { expect, it } from "vitest";
import { applyVoicemailDebugMockCount, getVoicemailDebugMockById } from "./debug-mock-voicemails";
import { getPlaybackState } from "./detail/playback-state";
import { getTranscriptionState } from "./detail/transcription-state";
import { validateGreeting } from "./greeting/greeting";
import { getGreetingTextHeight } from "./greeting/greeting-input";

it.each([
  ["play", {}],
  ["loading", { isBuffering: true }],
  ["play", { isBuffering: true, isDisabled: true }],
  ["pause", { isPlaying: true, isDisabled: true }],
])("the main button offers %s for %o", (state, flags) => {
  expect(getPlaybackState({ isPlaying: false, isDisabled: false, isBuffering: false, ...flags })).toBe(state);
});

it.each([
  ["new", { voicemail: undefined }],
  ["new", { status: "loading", isRecordingUnavailable: true }],
  ["loading", { status: "loading" }],
  ["success", { text: "Hi" }],
  ["too_short", { voicemail: { duration: 3 } }],
  ["too_short", { voicemail: { duration: 3 }, status: "failed" }],
  ["no_speech", { voicemail: { duration: 3.5 } }],
  ["network_error", { voicemail: { duration: 3.5 }, status: "failed" }],
  ["network_error", { status: "network_error", isRecordingUnavailable: true }],
] as const)("a transcription is %s for %o", (state, facts) => {
  const common = {
    voicemail: { duration: 9 },
    isRecordingUnavailable: false,
    status: "success",
    text: null,
  } as const;
  expect(getTranscriptionState({ ...common, ...facts })).toBe(state);
});

it.each([
  ["a".repeat(300), undefined],
  ["a".repeat(301), { isOverLimit: true, hasUnsupportedSymbols: false }],
  ["call#xAfter", { isOverLimit: false, hasUnsupportedSymbols: true }],
  ["#XA #x #xg", undefined],
])("checks a greeting", (text, errors) => expect(validateGreeting(text)).toEqual(errors));

it("lets the greeting's field grow with its lines, to a limit", () => {
  const heights = [1, 8, 9, 40].map((lines) => getGreetingTextHeight("x\n".repeat(lines - 1), 300, 1));
  expect(heights[0]).toBe(152);
  expect(heights[2]).toBeGreaterThan(heights[1] ?? 0);
  expect(heights[3]).toBe(216);
});

it("fills the list up with made-up messages that can be opened", () => {
  const real = { id: "a", from: "", created_at: "", duration: 1, recording_id: "" };
  expect(applyVoicemailDebugMockCount([real], undefined)).toEqual([real]);
  const ids = applyVoicemailDebugMockCount([real], 3).map(({ id }) => id);
  expect(ids).toEqual(["a", "mock-voicemail-0", "mock-voicemail-1"]);
  expect(getVoicemailDebugMockById("mock-voicemail-03", 5)?.id).toBe("mock-voicemail-3");
  expect(getVoicemailDebugMockById("mock-voicemail-5", 5)).toBeUndefined();
  expect(getVoicemailDebugMockById("a", 5)).toBeUndefined();
});
