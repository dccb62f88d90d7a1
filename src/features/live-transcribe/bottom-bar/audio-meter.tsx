import { useEffect } from "react";
import Animated, {
  FadeIn,
  FadeOut,
  interpolateColor,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { useTheme } from "#/src/design-system/theme";

const SEGMENTS = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];
const SEGMENT_COUNT = SEGMENTS.length;
const CHANGE_MS = 100;
const FADE_IN = FadeIn.duration(150);
const FADE_OUT = FadeOut.duration(150);

function AudioMeterSegment({ index, levelProgress }: { index: number; levelProgress: SharedValue<number> }) {
  const { neutral, secondary } = useTheme().tokens.colors.icon;
  const colors = [neutral.weakest, secondary.strong];
  const color = useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(levelProgress.get(), [index, index + 1], colors),
  }));
  return <Animated.View style={[{ width: 7, height: 13, borderRadius: 4 }, color]} />;
}

/** How loud the room is. */
export function AudioMeter({ level, className }: { level: number; className?: string }) {
  const progress = useSharedValue(0);
  useEffect(() => {
    progress.set(withTiming(level * SEGMENT_COUNT, { duration: CHANGE_MS }));
  }, [progress, level]);
  return (
    <Animated.View
      entering={FADE_IN}
      exiting={FADE_OUT}
      className={cn("flex-row justify-center gap-0.5", className)}
    >
      {SEGMENTS.map((index) => (
        <AudioMeterSegment key={index} index={index} levelProgress={progress} />
      ))}
    </Animated.View>
  );
}
