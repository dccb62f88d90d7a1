import { View } from "react-native";
import Animated from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useReducedMotion } from "#/src/platform/window";

const RING = {
  from: { transform: [{ scale: 1 }], opacity: 0.5 },
  to: { transform: [{ scale: 1.9 }], opacity: 0 },
};
const RINGS = [0, 1200];

/** Shows moving rings while a call is ringing, since the user may not hear it. */
export function PendingCall({ status, fontSize }: { status: string; fontSize: number }) {
  const reduceMotion = useReducedMotion();
  return (
    <View className="flex-1 items-center justify-center gap-12 px-5">
      <View className="size-24 items-center justify-center">
        {reduceMotion
          ? null
          : RINGS.map((delay) => (
              <Animated.View
                key={delay}
                className="absolute size-24 rounded-full bg-brand-weak-enabled"
                style={{
                  opacity: 0,
                  animationName: RING,
                  animationDuration: 2400,
                  animationDelay: delay,
                  animationIterationCount: "infinite",
                  animationTimingFunction: "ease-out",
                }}
              />
            ))}
        <View className="size-24 items-center justify-center rounded-full bg-brand-weakest-enabled">
          <MavuIcon name="phone-filled" size={40} className="text-brand-strong" />
        </View>
      </View>
      <Text
        accessibilityLiveRegion="polite"
        allowFontScaling={false}
        variant="title3Normal"
        className="text-center text-neutral-strongest"
        style={{ fontSize, lineHeight: Math.round(fontSize * 1.3) }}
      >
        {status}
      </Text>
    </View>
  );
}
