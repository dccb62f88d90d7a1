import type { StyleProp, TextStyle } from "react-native";

/** The platform's own text follows the phone's font scale up to the given factor. */
export const useScaledTextStyle = (style: StyleProp<TextStyle>, _maxScale?: number, _scales?: boolean) =>
  style;
