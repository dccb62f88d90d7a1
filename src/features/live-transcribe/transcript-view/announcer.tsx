import { Announcement } from "#/src/design-system/announcement";
import type { TranscriptSegment } from "./live-transcribe-scroll-view";

interface AnnouncerProps {
  segments: readonly TranscriptSegment[];
  isTranscribing: boolean;
}

/** Says each sentence once, when nothing will change it any more: the text on the screen changes with every word. */
export function Announcer({ segments, isTranscribing }: AnnouncerProps) {
  const finished = isTranscribing ? segments.filter(({ isFinal }) => isFinal) : segments;
  // The same answer twice would otherwise be no news.
  const difference = finished.length % 2 ? "\u00a0" : "";
  return <Announcement text={(finished.at(-1)?.text ?? "") + difference} />;
}
