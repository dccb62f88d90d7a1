import { nativeViewOr } from "#/src/platform/native-view-or";
import type { MavuVoicemailListAndroidViewProps } from "./contract";
import { VoicemailListView } from "./voicemail-list-view";

export const MavuVoicemailListAndroidView = nativeViewOr<MavuVoicemailListAndroidViewProps>(
  "MavuVoicemailListAndroidView",
  VoicemailListView,
);
