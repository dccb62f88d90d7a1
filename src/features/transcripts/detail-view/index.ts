import { nativeViewOr } from "#/src/platform/native-view-or";
import type { MavuTranscriptDetailViewProps } from "./contract";
import { TranscriptDetailView } from "./transcript-detail-view";

export const MavuTranscriptDetailView = nativeViewOr<MavuTranscriptDetailViewProps>(
  "MavuTranscriptDetailView",
  TranscriptDetailView,
);
