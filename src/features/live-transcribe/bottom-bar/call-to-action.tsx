import { useEffect } from "react";
import { View, type ViewStyle } from "react-native";
import Animated, {
  type AnimatedStyle,
  cancelAnimation,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useReducedMotion } from "#/src/platform/window";

const RISE_PX = 8;
const RISE = { duration: 600 };

const AnimatedArrowDown = ({ style }: { style?: AnimatedStyle<ViewStyle> }) => (
  <Animated.View style={style} className="size-10 items-center justify-center rounded-full bg-beige-strong">
    <MavuIcon name="arrow-down" size={20} className="text-icon-neutral-strong" />
  </Animated.View>
);

/** Points at the button that starts the transcription. */
export function CallToAction({ children, className }: { children: string; className?: string }) {
  const reduceMotion = useReducedMotion();
  const offset = useSharedValue(0);
  useEffect(() => {
    if (reduceMotion) return;
    offset.set(withRepeat(withSequence(withTiming(-RISE_PX, RISE), withTiming(0, RISE)), -1, true));
    return () => {
      cancelAnimation(offset);
      offset.set(0);
    };
  }, [offset, reduceMotion]);
  const bounce = useAnimatedStyle(() => ({ transform: [{ translateY: offset.get() }] }));
  return (
    <View className={cn("items-center gap-10 px-5", className)}>
      <Text variant="ppmoriTitleNormal" className="text-center text-neutral-strong">
        {children}
      </Text>
      <AnimatedArrowDown style={bounce} />
    </View>
  );
}
