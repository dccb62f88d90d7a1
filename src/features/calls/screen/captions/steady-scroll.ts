import { type RefObject, useEffect } from "react";
import type { ScrollView, ScrollViewProps } from "react-native";

/** Keeps the newest words in view while the reader follows them, and otherwise the lines being read in their place. */
export function useSteadyScroll(
  scroll: RefObject<ScrollView | null>,
  following: boolean,
  _onPlaced: (offset: number) => void,
): ScrollViewProps {
  const showNewest = (animated: boolean) => {
    if (following) scroll.current?.scrollToEnd({ animated });
  };
  useEffect(() => {
    if (following) scroll.current?.scrollToEnd({ animated: true });
  }, [scroll, following]);
  return {
    maintainVisibleContentPosition: following ? undefined : { minIndexForVisible: 0 },
    onContentSizeChange: () => showNewest(true),
    onLayout: () => showNewest(false),
  };
}
