// Stub: replaced by its owner.
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { useKeyboardAnimation, useKeyboardVisible } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { CtaPortal, getOnboardingKeyboardDockOffset } from "../kit";

interface PersistentFooterHostProps {
  testID?: string;
  keyboardLiftEnabled?: boolean;
}

export function PersistentFooterHost({ testID, keyboardLiftEnabled = true }: PersistentFooterHostProps) {
  const { height, progress } = useKeyboardAnimation();
  const lifted = useKeyboardVisible() && keyboardLiftEnabled;
  const opened = getOnboardingKeyboardDockOffset(useInsets().bottom);
  const place = useAnimatedStyle(() => ({
    bottom: lifted ? Math.max(0, height.get() - opened * progress.get()) : 0,
  }));
  return (
    <Animated.View pointerEvents="box-none" className="absolute inset-x-0 z-20" style={place}>
      <CtaPortal.Host testID={testID} />
    </Animated.View>
  );
}
