/*
 * Offers fixed transcripts by name, for display without a recogniser. The lookup accepts an
 * unknown value and answers undefined unless it is a string among the table's own keys, so a name
 * such as "toString" finds nothing.
 */
import type { LiveTranscribeSegment } from "./session/session-store";

const loadedAt = Date.now();

const sample = (...texts: string[]): LiveTranscribeSegment[] =>
  texts.map((text, index) => ({ uid: `debug-${index + 1}`, text, createdAt: loadedAt, isFinal: true }));

/**
 * Only the last of the eight stays unfinished: index 7 is not below 7.
 */
const LONG = sample(
  "Good morning, is this seat taken?",
  "No, please sit down.",
  "Thank you. The bus was full today.",
  "It always is when it rains.",
  "Are you going to the market as well?",
  "Yes, I need bread and something for the garden.",
  "They have young tomato plants this week.",
  "Oh, then I should",
).map((segment, index, all) => ({ ...segment, isFinal: index < all.length - 1 }));

const SAMPLES: Record<string, readonly LiveTranscribeSegment[]> = {
  empty: [],
  short: sample("Hello, how are you?", "Very well, thank you."),
  long: LONG,
};

/** What the debug panel shows in place of the session's transcript. */
export const resolveTranscription = (name: unknown): readonly LiveTranscribeSegment[] | undefined =>
  typeof name === "string" && Object.hasOwn(SAMPLES, name) ? SAMPLES[name] : undefined;
