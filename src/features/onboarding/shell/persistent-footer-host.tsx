import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { PRESS_KEEPS_FOCUS, useKeyboardAnimation, useKeyboardVisible } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { CtaPortal, getOnboardingKeyboardDockOffset } from "../kit";

interface PersistentFooterHostProps {
  testID?: string;
  keyboardLiftEnabled?: boolean;
  /** False also keeps the footer from moving with the keyboard, as `keyboardLiftEnabled` does. */
  withKeyboardStickyView?: boolean;
  /** How far below the keyboard's upper edge the footer ends, while the keyboard is closed and while it is open. */
  offset?: { closed?: number; opened?: number };
}

/** Shows the steps' buttons at the bottom of the screen, or right above the open keyboard. */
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
