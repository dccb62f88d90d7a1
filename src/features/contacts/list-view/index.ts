/*
 * Exports the contacts list as one component, made from a native view's name and
 * `ContactsListView`.
 */
import { nativeViewOr } from "#/src/platform/native-view-or";
import { ContactsListView } from "./contacts-list-view";
import type { MavuContactsListViewProps } from "./contract";

export const MavuContactsListView = nativeViewOr<MavuContactsListViewProps>(
  "MavuContactsListView",
  ContactsListView,
);
