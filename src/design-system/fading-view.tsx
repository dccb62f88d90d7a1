/*
 * Passes its props to an animated view and, while `hidden`, overrides them to refuse touches and
 * hide its content from Android's screen reader; the fading itself comes from the caller's style.
 */
import Animated from "react-native-reanimated";
import type { FadingViewProps } from "./fading-view-props";

export const FadingView = ({ hidden, ...props }: FadingViewProps) => (
  <Animated.View
    {...props}
    pointerEvents={hidden ? "none" : "auto"}
    importantForAccessibility={hidden ? "no-hide-descendants" : "auto"}
  />
);
