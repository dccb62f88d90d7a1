import { nativeViewOr } from "#/src/platform/native-view-or";
import { BlockedContactsListView } from "./blocked-contacts-list-view";
import type { MavuBlockedContactsListViewProps } from "./contract";

export const MavuBlockedContactsListView = nativeViewOr<MavuBlockedContactsListViewProps>(
  "MavuBlockedContactsListView",
  BlockedContactsListView,
);
