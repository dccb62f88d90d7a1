import type { StyleProp, ViewStyle } from "react-native";

export type AddParticipantContactsStrings = Record<
  | "call"
  /** The view fills in "{name}". */
  | "callContactAccessibilityLabelTemplate"
  | "cancel"
  | "clearSearch"
  | "dialInstead"
  | "noName"
  /** The view fills in "__QUERY__". */
  | "noResultsTemplate"
  | "search"
  | "selected",
  string
>;

/** The address book, read and searched by the view itself. */
export interface MavuAddParticipantContactsViewProps {
  strings: AddParticipantContactsStrings;
  style?: StyleProp<ViewStyle>;
  onCallContact(event: { phoneNumber: string; contact: { id: string; displayName: string } }): void;
  onDialInstead(): void;
  /** Asks the sheet around the view to expand. */
  onRequestExpand(): void;
}
