import type { TextStyle } from "react-native";
import { COMPACT_LAYOUT_SPACING_FACTOR_FLOOR } from "../../kit";

type TitleSize = Required<Pick<TextStyle, "fontSize" | "lineHeight">>;

/** The headline's usual size. */
export const WELCOME_TITLE_SIZE: TitleSize = { fontSize: 48, lineHeight: 58 };

function sizeFor(width: number): TitleSize {
  if (width < 360) return { fontSize: 38, lineHeight: 45 };
  if (width < 390) return { fontSize: 42, lineHeight: 50 };
  return WELCOME_TITLE_SIZE;
}

/** The headline is smaller in narrow windows, and its lines are closer together in low ones. */
export function getWelcomeTitleStyle(width: number, spacingFactor = 1): TextStyle | undefined {
  const size = sizeFor(width);
  const { fontSize, lineHeight } = size;
  const ownFontSize = size === WELCOME_TITLE_SIZE ? undefined : { fontSize };
  if (spacingFactor >= 1) return ownFontSize && size;
  const looseness = Math.max(
    0,
    (spacingFactor - COMPACT_LAYOUT_SPACING_FACTOR_FLOOR) / (1 - COMPACT_LAYOUT_SPACING_FACTOR_FLOOR),
  );
  return {
    ...ownFontSize,
    lineHeight: Math.round(fontSize * (1 + (lineHeight / fontSize - 1) * looseness)),
    includeFontPadding: false,
  };
}
