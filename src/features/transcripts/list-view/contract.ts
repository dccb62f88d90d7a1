import type { StyleProp, ViewStyle } from "react-native";
import type { EditModeEvent, IdEvent, SelectionEvent } from "#/src/design-system/list-view";

export interface TranscriptsListRow {
  id: string;
  title: string;
  subtext: string;
}

export interface MavuTranscriptsListViewProps {
  rows: TranscriptsListRow[];
  isEditing: boolean;
  selectedIds: string[];
  strings: Record<"open" | "deleteAction" | "selected", string>;
  /** Holds an explicit height. */
  style?: StyleProp<ViewStyle>;

  /**
   * In edit mode a press reaches the app as either a row press or a new selection, never as both: the second
   * would undo the first.
   */
  onRowPress(event: IdEvent): void;
  onSelectionChange(event: SelectionEvent): void;
  onDelete(event: SelectionEvent): void;
  onEditModeChange(event: EditModeEvent): void;
  onEndReached(): void;
}
