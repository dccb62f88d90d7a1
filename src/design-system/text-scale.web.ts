import { type StyleProp, StyleSheet, type TextStyle } from "react-native";
import { useFontScale } from "#/src/platform/window";

const scaleNumber = (value: unknown, scale: number) => (typeof value === "number" ? value * scale : value);

/** A browser scales no text by itself: the typography classes follow this variable, sizes in a style are scaled here. */
export function useScaledTextStyle(
  style: StyleProp<TextStyle>,
  maxScale = Number.POSITIVE_INFINITY,
  scales = true,
): StyleProp<TextStyle> {
  const fontScale = useFontScale();
  const scale = scales ? Math.min(fontScale, maxScale) : 1;
  const variable = { "--font-scale": String(scale) } as TextStyle;
  const given = StyleSheet.flatten(style);
  if (scale === 1 || (given?.fontSize === undefined && given?.lineHeight === undefined))
    return [style, variable];
  const sizes = {
    fontSize: scaleNumber(given.fontSize, scale),
    lineHeight: scaleNumber(given.lineHeight, scale),
  };
  return [style, variable, sizes as TextStyle];
}
