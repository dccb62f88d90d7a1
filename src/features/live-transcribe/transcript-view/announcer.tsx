import { Announcement } from "#/src/design-system/announcement";
import type { TranscriptSegment } from "./live-transcribe-scroll-view";

interface AnnouncerProps {
  segments: readonly TranscriptSegment[];
  isTranscribing: boolean;
}

/** Says each sentence once, when nothing will change it any more: the text on the screen changes with every word. */
export function Announcer({ segments, isTranscribing }: AnnouncerProps) {
  const finished = isTranscribing ? segments.filter(({ isFinal }) => isFinal) : segments;
  // Only a changed text is announced, so the same sentence said twice gets a space that can't be seen.
  const difference = finished.length % 2 ? "\u00a0" : "";
  return <Announcement text={(finished.at(-1)?.text ?? "") + difference} />;
}
