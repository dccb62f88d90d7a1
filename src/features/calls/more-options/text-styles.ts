import type { TextStyle } from "react-native";
import { useFontScale } from "#/src/platform/window";

/** The sheet's texts switch the phone's own scaling off: these sizes are all they grow by. */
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
