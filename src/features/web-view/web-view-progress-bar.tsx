import { useEffect } from "react";
import { View } from "react-native";
import Animated, { useAnimatedStyle, useSharedValue, withTiming } from "react-native-reanimated";

const GROW_MS = 150;
const FADE_MS = 200;

/** Along the top edge of the page, above it. */
export function WebViewProgressBar({ progress, visible }: { progress: number; visible: boolean }) {
  const filled = useSharedValue(progress);
  const opacity = useSharedValue(visible ? 1 : 0);
  useEffect(() => {
    filled.set(withTiming(progress, { duration: GROW_MS }));
  }, [progress, filled]);
  useEffect(() => {
    opacity.set(withTiming(visible ? 1 : 0, { duration: FADE_MS }));
  }, [visible, opacity]);
  const barStyle = useAnimatedStyle(() => ({ width: `${filled.get() * 100}%`, opacity: opacity.get() }));
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      className="pointer-events-none absolute inset-x-0 top-0 z-10 h-[3px]"
    >
      <Animated.View className="h-full rounded-r-full bg-brand-stronger-enabled" style={barStyle} />
    </View>
  );
}
