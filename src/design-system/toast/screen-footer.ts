import { useIsFocused } from "expo-router";
import { useEffect, useState } from "react";
import type { LayoutChangeEvent } from "react-native";
import { create } from "zustand";

const useFooter = create(() => ({ height: 0 }));

/** What the screen in front has at its lower edge, so that toasts stand above it. */
export const useScreenFooterHeight = (): number => useFooter(({ height }) => height);

/** For texts and a button with which a screen ends; answers what their `onLayout` is to be. */
export function useScreenFooter(): (event: LayoutChangeEvent) => void {
  const isFocused = useIsFocused();
  const [height, setHeight] = useState(0);
  useEffect(() => {
    if (!isFocused) return;
    useFooter.setState({ height });
    return () => useFooter.setState({ height: 0 });
  }, [isFocused, height]);
  return ({ nativeEvent }) => setHeight(nativeEvent.layout.height);
}
