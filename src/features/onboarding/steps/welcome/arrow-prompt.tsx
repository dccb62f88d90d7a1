import { View } from "react-native";
import Animated from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { useReducedMotion } from "#/src/platform/window";

const FADE_IN = {
  animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
  animationDuration: 500,
  animationTimingFunction: "ease-out",
} as const;

const BOB = {
  animationName: { from: { transform: [{ translateY: -6 }] }, to: { transform: [{ translateY: 6 }] } },
  animationDuration: 800,
  animationTimingFunction: "ease-in-out",
  animationIterationCount: "infinite",
  animationDirection: "alternate",
} as const;

/** An arrow that points to the button once the animation has ended. */
export function WelcomeCtaArrowPrompt() {
  const isStill = useReducedMotion();
  return (
    <View className="pointer-events-none items-center pb-3" testID="onboarding.welcome.cta-arrow">
      <Animated.View style={!isStill && FADE_IN}>
        <Animated.View style={!isStill && BOB}>
          <MavuIcon name="arrow-down" size={24} className="text-white" />
        </Animated.View>
      </Animated.View>
    </View>
  );
}
