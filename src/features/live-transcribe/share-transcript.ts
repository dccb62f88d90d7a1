import type { LiveTranscribeSegment } from "./session/session-store";

type Segments = readonly Pick<LiveTranscribeSegment, "text">[];

export const hasShareableContent = (segments: Segments): boolean =>
  segments.some(({ text }) => text.trim() !== "");

export const formatTranscriptAsPlainText = (
  segments: Segments,
  { speakerLabel }: { speakerLabel: string },
): string =>
  segments
    .map(({ text }) => text.trim())
    .filter(Boolean)
    .map((text) => `${speakerLabel} ${text}`)
    .join("\n");
