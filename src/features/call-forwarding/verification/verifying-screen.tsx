import { Trans } from "@lingui/react/macro";
import { View } from "react-native";
import Animated from "react-native-reanimated";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { Text } from "#/src/design-system/text";
import { useReducedMotion } from "#/src/platform/window";
import { useVerifyingController } from "./use-verifying-controller";

const PULSE_MS = 500;
const DELAYS_MS = [0, 160, 320];

const pulse = (delay: number) =>
  ({
    animationName: {
      from: { opacity: 0.55, transform: [{ scale: 0.85 }] },
      to: { opacity: 1, transform: [{ scale: 1 }] },
    },
    animationDuration: PULSE_MS,
    animationDelay: delay,
    animationFillMode: "backwards",
    animationIterationCount: "infinite",
    animationDirection: "alternate",
    animationTimingFunction: "ease-in-out",
  }) as const;

function VerifyingLoader() {
  const isStill = useReducedMotion();
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      className="size-[100px] flex-row items-center justify-center gap-2.5"
    >
      {DELAYS_MS.map((delay) => (
        <Animated.View
          key={delay}
          className="size-3.5 rounded-full bg-secondary-strong-enabled"
          style={isStill ? undefined : pulse(delay)}
        />
      ))}
    </View>
  );
}

export function VerifyingScreen() {
  useVerifyingController();
  const title = useAccessibilityAutoFocus();
  return (
    <View
      testID="call-forwarding-verifying-screen"
      className="flex-1 items-center justify-center gap-2 bg-miscellaneous-sheet-background-neutral p-6"
    >
      <VerifyingLoader />
      <View ref={title} accessible accessibilityRole="header">
        <Text variant="body1High" className="text-center text-neutral-strongest">
          <Trans>Verifying your connection..</Trans>
        </Text>
      </View>
      <Text variant="body1Normal" className="text-center text-neutral-strong">
        <Trans>This might take a few moments</Trans>
      </Text>
    </View>
  );
}
