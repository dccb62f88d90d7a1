/*
 * Makes up voicemails so that the list can be shown at a chosen length. A mock is not stored: its
 * index is part of its id, and the same index rebuilds the same caller, text and duration when a
 * single voicemail is looked up. The times are counted back from now, so they move on with each
 * rebuild.
 */
import type { Voicemail } from "#/src/api/types";

const MINUTE_MS = 60_000;
const NUMBERS = ["+12125550110", "+13125550121", "+14155550132", "+16175550143", "+12065550154"];
const TEXTS = [
  "Hi, this is a test message for the voicemail list.",
  "Just checking that the details show the whole text.",
  "This one is a little longer, so that its text wraps onto several lines and shows how the screen behaves with a message from somebody who takes their time.",
  "Please call back once the buttons work.",
  "Short test. Bye!",
];

interface MockVoicemail extends Voicemail {
  transcription_text: string;
}

function createMockVoicemail(index: number): MockVoicemail {
  const at = new Date(Date.now() - index * 45 * MINUTE_MS).toISOString();
  const fields = {
    id: `mock-voicemail-${index}`,
    created_at: at,
    updated_at: at,
    transcription_text: TEXTS[index % TEXTS.length] ?? "",
    recording_id: "",
    user_id: "mock-user",
    from: NUMBERS[index % NUMBERS.length] ?? "",
    read: index % 2 === 1,
    loading_transcription: false,
    deleted: false,
    duration: 28 + 7 * index,
    rating: "" as const,
    transcription_status: "completed",
    transcription_error: "",
    transcription_deleted_at: "",
    forwarded_from: "",
    valid_forwarding: true,
  };
  return fields;
}

/** Shortens the list, or fills it with made-up voicemails, to the length set in the debug sheet. */
export function applyVoicemailDebugMockCount(voicemails: Voicemail[], mockCount: unknown): Voicemail[] {
  if (typeof mockCount !== "number") return voicemails;
  const kept = voicemails.slice(0, mockCount);
  // Indexes start at 0 whatever was kept: 2 kept voicemails and a count of 5 add the mocks 0, 1
  // and 2.
  const missing = Array.from({ length: mockCount - kept.length }, (_, index) => createMockVoicemail(index));
  return [...kept, ...missing];
}

export function getVoicemailDebugMockById(id: string, mockCount: unknown): MockVoicemail | undefined {
  const [, digits] = /^mock-voicemail-(\d+)$/u.exec(id) ?? [];
  // For an id of another form `digits` is undefined and the index NaN, which is below no count, so
  // the result is undefined.
  const index = Number(digits);
  return typeof mockCount === "number" && index < mockCount ? createMockVoicemail(index) : undefined;
}
