import { useAnimatedStyle, useSharedValue, withSpring } from "react-native-reanimated";
import { playSelectionHaptic } from "../haptics";

/** Keys grow while they are held. */
const PRESSED_SCALE = 1.15;
const DEFAULT_SCALE = 1;
const PRESS_SPRING = { damping: 14, stiffness: 320, mass: 0.6 } as const;

export const triggerPressHaptic = (): void => playSelectionHaptic();

/** The scale of a key, for an animated view around it; `onPressIn` and `onPressOut` go to its pressable. */
export function usePressScale() {
  const scale = useSharedValue<number>(DEFAULT_SCALE);
  const springTo = (target: number) => () => scale.set(withSpring(target, PRESS_SPRING));
  return {
    style: useAnimatedStyle(() => ({ transform: [{ scale: scale.get() }] })),
    onPressIn: springTo(PRESSED_SCALE),
    onPressOut: springTo(DEFAULT_SCALE),
  };
}
