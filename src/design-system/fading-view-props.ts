import type { ComponentProps } from "react";
import type Animated from "react-native-reanimated";

export interface FadingViewProps extends ComponentProps<typeof Animated.View> {
  /** What is faded out can be neither touched nor read. */
  hidden: boolean;
}
