import type { StyleProp, ViewStyle } from "react-native";

export type SpeakerColor = "blue" | "green" | "orange" | "purple" | "pink";

export interface TranscriptDetailMessage {
  id: string;
  text: string;
  /** The time of day as shown. */
  timestamp: string;
  side: "outgoing" | "incoming";
  speakerLabel?: string;
  speakerColor?: SpeakerColor;
}

export interface MavuTranscriptDetailViewProps {
  /** Oldest first; thousands occur. */
  messages: TranscriptDetailMessage[];
  searchQuery: string;
  currentMatchMessageId?: string;
  // Counters from 0: each change is one request.
  scrollToMatchRequestId: number;
  scrollToBottomRequestId: number;
  activeMatchPulseRequestId: number;
  transcriptFontSize: number;
  additionalTopPadding: number;
  additionalBottomPadding: number;
  style?: StyleProp<ViewStyle>;
  /** Both reaching the newest message and leaving it. */
  onEndReached(event: { isAtEnd: boolean }): void;
}
