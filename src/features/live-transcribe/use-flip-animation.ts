import { useEffect } from "react";
import {
  interpolate,
  useAnimatedStyle,
  useDerivedValue,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";

/** Kept free at the screen's bottom for the audio meter, in px. */
export const AUDIO_METER_RESERVE = 60;
const FLIP_DURATION_MS = 300;
const HEADER_CLEARANCE = 0;

/** Turns the transcript for somebody who sits opposite. */
export function useFlipAnimation(isFlipped: boolean) {
  const flipProgress = useSharedValue(isFlipped ? 1 : 0);
  useEffect(() => {
    flipProgress.set(withTiming(isFlipped ? 1 : 0, { duration: FLIP_DURATION_MS }));
  }, [flipProgress, isFlipped]);

  const flipStyle = useAnimatedStyle(() => {
    const progress = flipProgress.get();
    return {
      opacity: interpolate(progress, [0, 0.5, 1], [1, 0, 1]),
      transform: [
        { scale: interpolate(progress, [0, 0.5, 1], [1, 0.9, 1]) },
        { rotate: progress > 0.5 ? "180deg" : "0deg" },
      ],
    };
  });
  const topInset = useDerivedValue<number>(() =>
    flipProgress.get() > 0.5 ? AUDIO_METER_RESERVE : HEADER_CLEARANCE,
  );
  const bottomInset = useDerivedValue<number>(() =>
    flipProgress.get() > 0.5 ? HEADER_CLEARANCE : AUDIO_METER_RESERVE,
  );
  return { flipStyle, topInset, bottomInset, headerClearance: HEADER_CLEARANCE };
}
