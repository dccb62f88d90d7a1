import { Keyframe, LinearTransition } from "react-native-reanimated";
import type { MotionTokens } from "../tokens/motion";

const ENTER_DISTANCE = 50;
const EXIT_DISTANCE = 150;

/** A toast comes from its edge of the screen and leaves over it. */
export function createToastMotion({ duration, easing }: MotionTokens, isBottom: boolean) {
  const hiddenAt = (distance: number) => ({
    opacity: 0,
    transform: [{ translateY: isBottom ? distance : -distance }],
  });
  const shown = { opacity: 1, transform: [{ translateY: 0 }] };
  return {
    entering: new Keyframe({
      from: hiddenAt(ENTER_DISTANCE),
      to: { ...shown, easing: easing.enter },
    }).duration(duration.normal),
    exiting: new Keyframe({
      from: shown,
      to: { ...hiddenAt(EXIT_DISTANCE), easing: easing.exit },
    }).duration(duration.normal),
    layout: LinearTransition.easing(easing.layout),
  };
}
