import { nativeViewOr } from "#/src/platform/native-view-or";
import type { MavuTranscriptsListViewProps } from "./contract";
import { TranscriptsListView } from "./transcripts-list-view";

export const MavuTranscriptsListView = nativeViewOr<MavuTranscriptsListViewProps>(
  "MavuTranscriptsListView",
  TranscriptsListView,
);
