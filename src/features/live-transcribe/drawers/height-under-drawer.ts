import { useEffect } from "react";
import type { LayoutChangeEvent } from "react-native";
import { makeMutable, withTiming } from "react-native-reanimated";

/** How many px of the transcript's screen the open drawer covers, besides the keyboard below it. */
export const heightUnderDrawer = makeMutable(0);

/** Answers the `onLayout` of a drawer's outermost view. */
export function useDrawerLayout() {
  useEffect(() => () => heightUnderDrawer.set(withTiming(0)), []);
  return ({ nativeEvent }: LayoutChangeEvent) => heightUnderDrawer.set(withTiming(nativeEvent.layout.height));
}
