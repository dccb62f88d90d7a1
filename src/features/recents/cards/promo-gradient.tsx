import type { StyleProp, ViewStyle } from "react-native";
import { StyleSheet } from "react-native";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { useTheme } from "#/src/design-system/theme";

interface PromoGradientProps {
  variant: "strongFade" | "weakToStrong";
  /** Moves or sizes it; without, it fills its parent. */
  style?: StyleProp<ViewStyle>;
}

/** Lets an offer rise out of the list behind it. */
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
