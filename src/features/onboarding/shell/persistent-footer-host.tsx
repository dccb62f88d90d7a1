import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { PRESS_KEEPS_FOCUS, useKeyboardAnimation, useKeyboardVisible } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { CtaPortal, getOnboardingKeyboardDockOffset } from "../kit";

interface PersistentFooterHostProps {
  testID?: string;
  keyboardLiftEnabled?: boolean;
  /** A second switch of the same lift. */
  withKeyboardStickyView?: boolean;
  /** How far the footer sinks into the height of a closed and of an open keyboard. */
  offset?: { closed?: number; opened?: number };
}

/** Keeps the steps' buttons at the bottom of the screen, or right above the keyboard. */
export function PersistentFooterHost({
  testID,
  keyboardLiftEnabled = true,
  withKeyboardStickyView = true,
  offset,
}: PersistentFooterHostProps) {
  const { height, progress } = useKeyboardAnimation();
  const isLifted = useKeyboardVisible() && keyboardLiftEnabled && withKeyboardStickyView;
  const dockOffset = getOnboardingKeyboardDockOffset(useInsets().bottom);
  const { closed = 0, opened = dockOffset } = offset ?? {};
  const place = useAnimatedStyle(() => ({
    bottom: isLifted ? Math.max(0, height.get() - closed - (opened - closed) * progress.get()) : 0,
  }));
  return (
    <Animated.View
      pointerEvents="box-none"
      className="absolute inset-x-0 z-20"
      style={place}
      {...PRESS_KEEPS_FOCUS}
    >
      <CtaPortal.Host testID={testID} />
    </Animated.View>
  );
}
