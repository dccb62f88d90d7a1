import { nativeViewOr } from "#/src/platform/native-view-or";
import type { MavuRecentsListAndroidViewProps } from "./contract";
import { RecentsListView } from "./recents-list-view";

export const MavuRecentsListAndroidView = nativeViewOr<MavuRecentsListAndroidViewProps>(
  "MavuRecentsListAndroidView",
  RecentsListView,
);
