import type { ReactNode } from "react";
import Animated, { FadeOut, LinearTransition } from "react-native-reanimated";
import { Text } from "#/src/design-system/text";
import { useReducedMotion } from "#/src/platform/window";
import { ONBOARDING_FONT_CAPS } from "../../kit";

const SECTION_MOVE = LinearTransition.duration(160);
const SECTION_EXIT = FadeOut.duration(100);
/** An `entering` animation hides the field in browsers until it begins, and a hidden field takes no focus. */
const SECTION_ENTRANCE = {
  animationName: { from: { opacity: 0, transform: [{ translateY: 25 }] } },
  animationDuration: 250,
  animationDelay: 80,
  animationFillMode: "backwards",
} as const;

/** The settings that all texts of an address share. */
export const PLAIN_TEXT = { autoCorrect: false, spellCheck: false, returnKeyType: "done" } as const;

export const FieldLabel = ({ children }: { children: ReactNode }) => (
  <Text
    variant="footnoteNormal"
    maxFontSize={ONBOARDING_FONT_CAPS.addressScreenFieldLabel}
    className="text-neutral-strong"
  >
    {children}
  </Text>
);

/** A field that comes up once the street is known. */
export function LateSection({ children, testID }: { children: ReactNode; testID?: string }) {
  const reducedMotion = useReducedMotion();
  return (
    <Animated.View exiting={SECTION_EXIT} layout={SECTION_MOVE} testID={testID}>
      <Animated.View className="gap-2" style={reducedMotion ? undefined : SECTION_ENTRANCE}>
        {children}
      </Animated.View>
    </Animated.View>
  );
}
