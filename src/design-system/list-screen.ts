import { useFocusEffect } from "expo-router";
import { useCallback } from "react";
import { onHardwareBack } from "#/src/platform/hardware-back";
import { useFontScale } from "#/src/platform/window";
import { SCALING } from "./text";
import { type TypographyVariant, typographyDefinitions } from "./tokens/typography";

/** The phone's back key leaves edit mode before it leaves the tab. */
export function useBackEndsEditing(isEditing: boolean, stopEditing: () => void): void {
  useFocusEffect(
    useCallback(() => {
      if (!isEditing) return;
      const subscription = onHardwareBack(() => {
        stopEditing();
        return true;
      });
      return () => subscription.remove();
    }, [isEditing, stopEditing]),
  );
}

/** Measures a line at the phone's font scale, for rows whose height must be known before they are drawn. */
export function useLineHeights(): (variant: TypographyVariant) => number {
  const fontScale = useFontScale();
  return (variant) =>
    typographyDefinitions[variant].lineHeight * Math.min(fontScale, SCALING[variant].multiplier);
}
