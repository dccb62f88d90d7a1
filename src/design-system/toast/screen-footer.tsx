import { useIsFocused } from "expo-router";
import { useEffect, useId, useState } from "react";
import { View, type ViewProps } from "react-native";
import { create } from "zustand";

const useFooters = create<Record<string, number>>(() => ({}));

/** How far up from its lower edge the screen in front has buttons, so that toasts stand above them. */
export const useScreenFooterHeight = (): number =>
  useFooters((heights) => Math.max(0, ...Object.values(heights)));

interface ScreenFooterProps extends Omit<ViewProps, "onLayout"> {
  /** How far above the screen's edge it floats. */
  gapBelow?: number;
}

/** Holds the buttons at a screen's lower edge and tells their height, so that toasts are shown above them. */
export function ScreenFooter({ gapBelow = 0, ...props }: ScreenFooterProps) {
  const id = useId();
  const isFocused = useIsFocused();
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (!isFocused) return;
    useFooters.setState({ [id]: height + gapBelow });
    return () => useFooters.setState(({ [id]: _, ...others }) => others, true);
  }, [id, isFocused, height, gapBelow]);
  return <View {...props} onLayout={({ nativeEvent }) => setHeight(nativeEvent.layout.height)} />;
}
