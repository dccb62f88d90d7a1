import { useFontScale } from "#/src/platform/window";
import { SCALING } from "./text";
import { type TypographyVariant, typographyDefinitions } from "./tokens/typography";

/** Measures a line at the phone's font scale, for rows whose height must be known before they are drawn. */
export function useLineHeights(): (variant: TypographyVariant) => number {
  const fontScale = useFontScale();
  return (variant) =>
    typographyDefinitions[variant].lineHeight * Math.min(fontScale, SCALING[variant].multiplier);
}
