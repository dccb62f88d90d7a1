import type { TextStyle } from "react-native";
import { useFontScale } from "#/src/platform/window";

/** Sizes that grow with the phone's font scale up to a limit. The texts themselves turn the phone's scaling off. */
export function useMoreOptionsTypographyStyles() {
  const fontScale = useFontScale();
  const capped = (fontSize: number, maxFontSize: number, lineHeight: number): TextStyle => ({
    fontSize: Math.min(fontSize * fontScale, maxFontSize),
    lineHeight,
    includeFontPadding: false,
  });
  return {
    title: capped(15, 20, 25),
    label: capped(18, 24, 34),
    language: capped(13, 15, 20),
    languageRow: capped(13, 15, 20),
    sliderLargeSample: { fontSize: 22, lineHeight: 28, includeFontPadding: false } satisfies TextStyle,
  };
}
