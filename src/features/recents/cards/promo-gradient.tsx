import type { StyleProp, ViewStyle } from "react-native";
import { StyleSheet } from "react-native";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { useTheme } from "#/src/design-system/theme";

interface PromoGradientProps {
  variant: "strongFade" | "weakToStrong";
  /** Sets another place or size; by default, the gradient fills its parent. */
  style?: StyleProp<ViewStyle>;
}

/** Fades out the list behind a suggestion. */
export function PromoGradient({ variant, style }: PromoGradientProps) {
  const { weakest, strongest } = useTheme().tokens.colors.background.beige;
  const colors =
    variant === "strongFade" ? ([`${weakest}00`, weakest] as const) : ([weakest, strongest] as const);
  return (
    <LinearGradient
      colors={colors}
      locations={[0, 1]}
      style={[StyleSheet.absoluteFill, { pointerEvents: "none" }, style]}
    />
  );
}
