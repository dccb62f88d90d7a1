import { type ReactNode, useEffect, useEffectEvent, useRef } from "react";
import Animated, {
  ReduceMotion,
  useAnimatedReaction,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withTiming,
} from "react-native-reanimated";
import { useKeyboardAnimation, useKeyboardVisible } from "#/src/platform/keyboard";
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
  const isTyping = useKeyboardVisible();
  const { bottom } = useInsets();
  const height = useRef(0);
  const leastHeight = useSharedValue(0);
  const wasTyping = useSharedValue(false);

  // The options close the keyboard, and it comes back after them: the transcript keeps its height meanwhile.
  const keepHeight = useEffectEvent(() => {
    wasTyping.set(isTyping);
    leastHeight.set(height.current);
  });
  useEffect(() => {
    if (hasOptions) keepHeight();
  }, [hasOptions]);
  useAnimatedReaction(
    () => heightUnderOptions.get(),
    (covered, before) => {
      const glides = covered < leastHeight.get() && (wasTyping.get() || covered === 0);
      const pause = wasTyping.get() && covered < (before ?? 0) ? KEYBOARD_RETURN_MS : 0;
      const glide = withTiming(covered, { reduceMotion: ReduceMotion.System });
      // Waits even if the user wants no animations: the keyboard still needs this time to come back.
      leastHeight.set(glides ? withDelay(pause, glide, ReduceMotion.Never) : covered);
    },
  );

  const style = useAnimatedStyle(() => ({ minHeight: leastHeight.get() }));
  const roomBelow = useAnimatedStyle(() => ({
    height: Math.max(bottom, heightUnderOptions.get() > 0 ? 0 : keyboard.get()),
  }));
  return (
    <Animated.View
      onLayout={({ nativeEvent }) => {
        height.current = nativeEvent.layout.height;
      }}
      style={style}
    >
      {children}
      <Animated.View style={roomBelow} />
    </Animated.View>
  );
}
