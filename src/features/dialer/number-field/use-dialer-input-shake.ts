import {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { playImpactHaptic } from "#/src/design-system/haptics";
import { useReducedMotion } from "#/src/platform/window";

const SHAKE_OFFSET = 10;
const SHAKE_STEP_DURATION_MS = 80;
const SHAKE_TIMING_CONFIG = { duration: SHAKE_STEP_DURATION_MS, easing: Easing.linear };
const SHAKES = 4;

/** Shakes the number when it refuses a change. */
export function useDialerInputShake() {
  const inputShakeX = useSharedValue(0);
  const prefersStillness = useReducedMotion();
  const step = (offset: number) => withTiming(offset, SHAKE_TIMING_CONFIG);

  const triggerInputShake = () => {
    playImpactHaptic("medium");
    inputShakeX.set(
      prefersStillness
        ? 0
        : withSequence(
            withRepeat(withSequence(step(-SHAKE_OFFSET), step(SHAKE_OFFSET)), SHAKES),
            step(-SHAKE_OFFSET),
            step(0),
          ),
    );
  };
  const inputShakeStyle = useAnimatedStyle(() => ({ transform: [{ translateX: inputShakeX.get() }] }));
  return { inputShakeStyle, triggerInputShake };
}
