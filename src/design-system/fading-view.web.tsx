import { useLayoutEffect, useRef } from "react";
import type { View } from "react-native";
import Animated from "react-native-reanimated";
import type { FadingViewProps } from "./fading-view-props";

/** In a browser, the keyboard must not reach a hidden view either. */
export function FadingView({ hidden, ...props }: FadingViewProps) {
  const view = useRef<View>(null);
  useLayoutEffect(() => {
    (view.current as unknown as HTMLElement).inert = hidden;
  }, [hidden]);
  return <Animated.View {...props} ref={view} />;
}
