import { useEffect } from "react";
import { View } from "react-native";
import Animated, {
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withTiming,
} from "react-native-reanimated";
import { useReducedMotion } from "#/src/platform/window";

const DOTS = [0, 1, 2];
const DOT = "size-[9px] rounded-full bg-secondary-strong-enabled";
const STAGGER_MS = 140;
const PULSE_MS = 420;
const RESTING_OPACITY = 0.25;
const RESTING_SCALE = 0.78;

function PulsingDot({ index, testID }: { index: number; testID: string }) {
  const pulse = useSharedValue(0);
  useEffect(() => {
    pulse.set(withDelay(index * STAGGER_MS, withRepeat(withTiming(1, { duration: PULSE_MS }), -1, true)));
  }, [index, pulse]);
  const style = useAnimatedStyle(() => ({
    opacity: RESTING_OPACITY + (1 - RESTING_OPACITY) * pulse.get(),
    transform: [{ scale: RESTING_SCALE + (1 - RESTING_SCALE) * pulse.get() }],
  }));
  return <Animated.View testID={testID} className={DOT} style={style} />;
}

export function DotsLoader({ testID = "dots-loader" }: { testID?: string }) {
  const isStill = useReducedMotion();
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLiveRegion="polite"
      testID={isStill ? `${testID}-static` : testID}
      className="flex-row items-center gap-2"
    >
      {DOTS.map((index) =>
        isStill ? (
          <View key={index} testID={`${testID}-${index}`} className={DOT} />
        ) : (
          <PulsingDot key={index} index={index} testID={`${testID}-${index}`} />
        ),
      )}
    </View>
  );
}
