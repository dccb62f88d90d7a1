import type { TextStyle } from "react-native";

export const SUGGESTION_ROW_HEIGHT = 44;
export const SUGGESTION_TEXT_STYLE: TextStyle = {
  lineHeight: SUGGESTION_ROW_HEIGHT,
  includeFontPadding: false,
};
/** Name and number share one line of fixed height. */
export const SUGGESTION_MAX_FONT_SIZE = 18;
