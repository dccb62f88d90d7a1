import type { StyleProp, ViewStyle } from "react-native";

/** One contact with all its blocked numbers, or one number that no contact holds. */
export interface BlockedContactsRow {
  /** The first of its blocked numbers; it names the row. */
  phoneNumber: string;
  formattedNumber: string;
  displayName: string | null;
}

export interface MavuBlockedContactsListViewProps {
  rows: BlockedContactsRow[];
  isEditing: boolean;
  strings: Record<"addNew" | "footer" | "deleteAction" | "unblock" | "removesFromBlockedList", string>;
  style?: StyleProp<ViewStyle>;
  onUnblock(event: { phoneNumber: string }): void;
  onContactPress(event: { phoneNumber: string }): void;
  onAddNew(): void;
}
