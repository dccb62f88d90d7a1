import {
  Easing,
  FadeInDown,
  FadeInUp,
  FadeOutDown,
  FadeOutUp,
  LinearTransition,
} from "react-native-reanimated";
import type { MotionTokens } from "../tokens/motion";

// In a browser, layout animations take no easing but a Bézier curve.
const ENTER = Easing.bezier(0.075, 0.82, 0.165, 1);
const EXIT = Easing.bezier(0.645, 0.045, 0.355, 1);
const LAYOUT = Easing.bezier(0.85, 0, 0.15, 1);

export function createToastMotion({ duration }: MotionTokens, isBottom: boolean) {
  const Enter = isBottom ? FadeInDown : FadeInUp;
  const Exit = isBottom ? FadeOutDown : FadeOutUp;
  return {
    entering: Enter.duration(duration.normal).easing(ENTER),
    exiting: Exit.duration(duration.normal).easing(EXIT),
    layout: LinearTransition.easing(LAYOUT),
  };
}
