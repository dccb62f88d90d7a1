import type { ReactNode } from "react";
import Animated, { FadeOut, LinearTransition } from "react-native-reanimated";
import { Text } from "#/src/design-system/text";
import { useReducedMotion } from "#/src/platform/window";
import { ONBOARDING_FONT_CAPS } from "../../kit";

const SECTION_MOVE = LinearTransition.duration(160);
const SECTION_EXIT = FadeOut.duration(100);
/** Not an `entering` animation: browsers hide the field until that begins, and a hidden field can't be focused. */
const SECTION_ENTRANCE = {
  animationName: { from: { opacity: 0, transform: [{ translateY: 25 }] } },
  animationDuration: 250,
  animationDelay: 80,
  animationFillMode: "backwards",
} as const;

/** The settings of all text fields of an address. */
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

/** Wraps a field that appears once the street is chosen. */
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
