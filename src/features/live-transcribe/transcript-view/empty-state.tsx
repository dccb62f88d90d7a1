import { useEffect } from "react";
import { type TextStyle, View } from "react-native";
import {
  cancelAnimation,
  Easing,
  interpolate,
  type SharedValue,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { AnimatedText, Text } from "#/src/design-system/text";
import { useReducedMotion } from "#/src/platform/window";
import { getTranscriptTextStyle } from "./font";

const DOTS = [0, 1, 2];
const DOTS_COUNT = DOTS.length;
const DOT = ".";
const CYCLE_MS = 1200;

interface EmptyStateDotProps {
  index: number;
  dotsCount: number;
  animationProgress: SharedValue<number>;
  style: TextStyle;
}

function EmptyStateDot({ index, dotsCount, animationProgress, style }: EmptyStateDotProps) {
  const fade = useAnimatedStyle(() => {
    const progress = animationProgress.get();
    const range = progress > dotsCount ? [dotsCount, dotsCount + 1] : [index, index + 1];
    return { opacity: interpolate(progress, range, progress > dotsCount ? [1, 0] : [0, 1], "clamp") };
  });
  return (
    <AnimatedText allowFontScaling={false} className="text-neutral-weak" style={[style, fade]}>
      {DOT}
    </AnimatedText>
  );
}

interface EmptyStateProps {
  fontSize: number;
  fontWeight: string;
  children: string;
}

/** Shows that the phone listens before anybody has spoken. */
export function EmptyState({ fontSize, fontWeight, children }: EmptyStateProps) {
  const reduceMotion = useReducedMotion();
  const progress = useSharedValue(reduceMotion ? DOTS_COUNT : 0);
  useEffect(() => {
    if (reduceMotion) {
      progress.set(DOTS_COUNT);
      return;
    }
    const cycle = withTiming(DOTS_COUNT + 1, { duration: CYCLE_MS, easing: Easing.linear });
    progress.set(withRepeat(withSequence(withTiming(0, { duration: 0 }), cycle), -1));
    return () => cancelAnimation(progress);
  }, [progress, reduceMotion]);

  const style = getTranscriptTextStyle(fontSize, fontWeight);
  return (
    <View className="flex-row pt-4">
      <Text allowFontScaling={false} className="text-neutral-weak" style={style}>
        {children}
      </Text>
      {DOTS.map((index) => (
        <EmptyStateDot
          key={index}
          index={index}
          dotsCount={DOTS_COUNT}
          animationProgress={progress}
          style={style}
        />
      ))}
    </View>
  );
}
