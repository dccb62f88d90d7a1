import { useFocusEffect } from "expo-router";
import { useCallback } from "react";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { useFontScale } from "#/src/platform/window";
import { SCALING } from "./text";
import { type TypographyVariant, typographyDefinitions } from "./tokens/typography";

/** The phone's back key ends what a screen is in the middle of, as its editing or a search, before it leaves the screen. */
export function useBackEnds(isUnderWay: boolean, end: () => void): void {
  useFocusEffect(
    useCallback(() => {
      if (!isUnderWay) return;
      const subscription = onHardwareBack(() => {
        end();
        return true;
      });
      return () => subscription.remove();
    }, [isUnderWay, end]),
  );
}

/** Measures a line at the phone's font scale, for rows whose height must be known before they are drawn. */
export function useLineHeights(): (variant: TypographyVariant) => number {
  const fontScale = useFontScale();
  return (variant) =>
    typographyDefinitions[variant].lineHeight * Math.min(fontScale, SCALING[variant].multiplier);
}
