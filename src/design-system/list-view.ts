import type { StyleProp, ViewStyle } from "react-native";

/** What every list that fills a tab takes. */
export interface ListViewProps {
  /** Kept free at the list's end, in px. */
  bottomContentInset?: number;
  statusBarHeightDp: number;
  style?: StyleProp<ViewStyle>;
}

export interface IdEvent {
  id: string;
}

export interface SelectionEvent {
  ids: string[];
}

export interface EditModeEvent {
  isEditing: boolean;
}
