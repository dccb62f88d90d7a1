import type { ReactNode } from "react";
import Animated, {
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from "react-native-reanimated";
import { useKeyboardAnimation } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { heightUnderOptions } from "../more-options/height-under-options";

/** How long the keyboard may take to come back after the options have closed. */
const KEYBOARD_RETURN_MS = 500;

/**
 * Holds the call's controls. The transcript above it ends where the controls begin, which the keyboard pushes up, or at
 * the upper edge of the open options, which cover the controls.
 */
export function BelowTranscript({ hasOptions, children }: { hasOptions: boolean; children: ReactNode }) {
  const { height: keyboard } = useKeyboardAnimation();
  const { bottom } = useInsets();
  const height = useSharedValue(0);
  const leastHeight = useSharedValue(0);
  const wasTyping = useSharedValue(false);

  // The options close the keyboard, and it comes back after them: the transcript keeps its height meanwhile.
  useAnimatedReaction(
    () => hasOptions,
    (opens) => {
      if (!opens) return;
      wasTyping.set(keyboard.get() > 0);
      if (wasTyping.get()) leastHeight.set(height.get());
    },
  );
  useAnimatedReaction(
    () => heightUnderOptions.get(),
    (covered, before) => {
      const glides = covered < leastHeight.get() && (wasTyping.get() || covered === 0);
      const pause = wasTyping.get() && covered < (before ?? 0) ? KEYBOARD_RETURN_MS : 0;
      leastHeight.set(glides ? withDelay(pause, withTiming(covered)) : covered);
    },
  );

  const style = useAnimatedStyle(() => ({ minHeight: leastHeight.get() }));
  const roomBelow = useAnimatedStyle(() => ({
    height: Math.max(bottom, heightUnderOptions.get() > 0 ? 0 : keyboard.get()),
  }));
  return (
    <Animated.View onLayout={({ nativeEvent }) => height.set(nativeEvent.layout.height)} style={style}>
      {children}
      <Animated.View style={roomBelow} />
    </Animated.View>
  );
}
