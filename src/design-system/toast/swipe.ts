import { Gesture } from "react-native-gesture-handler";
import {
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withSpring,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { useWindowSize } from "#/src/platform/window";
import { useTheme } from "../theme";

const AXIS_LOCK_THRESHOLD = 5;
const VERTICAL_THRESHOLD = 16;

/** How far a toast follows a finger that drags it the wrong way: never more than 20 px. */
export function elasticResistance(distance: number): number {
  "worklet";
  return (0.4 * distance) / (1 + 0.02 * distance);
}

interface SwipeOptions {
  isBottom: boolean;
  dismissible: boolean;
  handleGestureBegin: () => void;
  /** The finger left a toast that stays. */
  handleGestureEnd: () => void;
  handleDismiss: () => void;
}

/** A toast follows the finger along one axis, and leaves to either side or over its own edge. */
export function useToastSwipe({
  isBottom,
  dismissible,
  handleGestureBegin,
  handleGestureEnd,
  handleDismiss,
}: SwipeOptions) {
  const { width, height } = useWindowSize();
  const { duration, easing, spring } = useTheme().tokens.motion;
  const x = useSharedValue(0);
  const y = useSharedValue(0);
  const gestureAxis = useSharedValue<"none" | "x" | "y">("none");
  const horizontalThreshold = width * 0.25;
  const towardsEdge = isBottom ? 1 : -1;

  // The toast answers the finger also where other motion is switched off.
  const leaving = { duration: duration.normal, easing: easing.standard, reduceMotion: ReduceMotion.Never };
  const returning = { ...spring.snappy, reduceMotion: ReduceMotion.Never };

  const pan = Gesture.Pan()
    .minDistance(AXIS_LOCK_THRESHOLD)
    .onBegin(() => {
      "worklet";
      gestureAxis.set("none");
      scheduleOnRN(handleGestureBegin);
    })
    .onUpdate(({ translationX, translationY }) => {
      "worklet";
      const across = Math.abs(translationX);
      const along = Math.abs(translationY);
      if (gestureAxis.get() === "none") {
        if (across < AXIS_LOCK_THRESHOLD && along < AXIS_LOCK_THRESHOLD) return;
        gestureAxis.set(across > along ? "x" : "y");
      }
      if (gestureAxis.get() === "x") {
        x.set(translationX);
        y.set(0);
      } else {
        x.set(0);
        y.set(
          translationY * towardsEdge >= 0 ? translationY : Math.sign(translationY) * elasticResistance(along),
        );
      }
    })
    .onFinalize(() => {
      "worklet";
      const axis = gestureAxis.get();
      const offset = axis === "x" ? x : y;
      const isFarEnough =
        axis === "x" ? Math.abs(x.get()) > horizontalThreshold : y.get() * towardsEdge > VERTICAL_THRESHOLD;
      if (axis !== "none" && dismissible && isFarEnough) {
        const target = axis === "x" ? Math.sign(x.get()) * width : towardsEdge * height;
        offset.set(
          withTiming(target, leaving, (isFinished) => {
            "worklet";
            if (isFinished) scheduleOnRN(handleDismiss);
          }),
        );
        return;
      }
      if (axis !== "none") offset.set(withSpring(0, returning));
      scheduleOnRN(handleGestureEnd);
    });

  const tap = Gesture.Tap().onEnd((_event, isSuccess) => {
    "worklet";
    if (isSuccess && dismissible) scheduleOnRN(handleDismiss);
  });

  const style = useAnimatedStyle(
    () => ({ transform: [{ translateX: x.get() }, { translateY: y.get() }] }),
    [x, y],
  );
  return { gesture: Gesture.Race(tap, pan), style };
}
