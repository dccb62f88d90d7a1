import type { TextStyle, ViewStyle } from "react-native";
import type { Typography, TypographyVariant } from "#/src/design-system/tokens/typography";
import type { SheetLayoutIntent } from "../sheet-context";

export type DialerLayoutMode = "compact" | "expanded";

export const getLayoutMode = (intent: SheetLayoutIntent): DialerLayoutMode =>
  intent === "expanded" ? "expanded" : "compact";

export interface DialerPresentation {
  isExpanded: boolean;
  digitVariant: TypographyVariant;
  digitStyle: TextStyle;
  buttonStyle: ViewStyle;
  iconSize: number;
  subtitleStyle: TextStyle;
  inputStyle: TextStyle;
  inputMaxFontSizeMultiplier: number;
}

/** The lines of a key stand close: each is as high as its letters. */
function getKeyTextStyle({ fontFamily, fontSize, weight, letterSpacing }: Typography[TypographyVariant]) {
  return {
    fontFamily,
    fontSize,
    fontWeight: weight,
    letterSpacing,
    lineHeight: fontSize,
    includeFontPadding: false,
  } satisfies TextStyle;
}

export function getDialerPresentation(
  layoutMode: DialerLayoutMode,
  typography: Typography,
): DialerPresentation {
  const isExpanded = layoutMode === "expanded";
  const digitVariant = isExpanded ? "largetitleNormal" : "title2Normal";
  const { fontFamily, fontSize, weight, letterSpacing, lineHeight, maxScale } = typography.title1Normal;
  return {
    isExpanded,
    digitVariant,
    digitStyle: getKeyTextStyle(typography[digitVariant]),
    buttonStyle: isExpanded ? { flex: 1, aspectRatio: 1 } : { flex: 1, height: 44 },
    iconSize: isExpanded ? 40 : 32,
    subtitleStyle: {
      ...getKeyTextStyle(typography.caption2Normal),
      letterSpacing: isExpanded ? 1.43 : 1.3,
    },
    inputStyle: {
      fontFamily,
      fontSize,
      fontWeight: weight,
      letterSpacing,
      lineHeight,
      includeFontPadding: false,
      paddingVertical: 0,
      textAlignVertical: "center",
    },
    inputMaxFontSizeMultiplier: maxScale,
  };
}
