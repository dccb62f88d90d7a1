import type { TranscriptShareRow } from "#/src/services/transcripts/share-text";
import type { TranscriptDetailMessage } from "../detail-view/contract";

export type TranscriptKind = "call" | "live";

/** What a saved call and a saved live session have in common on their screen. */
export interface TranscriptKindDetail {
  title: string;
  subtitle: string;
  phoneNumber: string | null;
  /** Oldest first. */
  messages: TranscriptDetailMessage[];
  shareRows: TranscriptShareRow[];
  hasRow: boolean;
  canCall: boolean;
  isLoading: boolean;
  callBack: () => void;
  /** Leaves the screen; rejects when the transcript could not be deleted. */
  deleteTranscript: () => Promise<void>;
}
