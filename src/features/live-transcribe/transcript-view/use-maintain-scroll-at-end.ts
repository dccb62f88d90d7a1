import { type RefObject, useRef } from "react";
import type { LayoutChangeEvent, NativeScrollEvent, NativeSyntheticEvent, ScrollView } from "react-native";
import { type SharedValue, useSharedValue } from "react-native-reanimated";

interface Options {
  isAtBottom?: SharedValue<boolean>;
  /** A reader this close to the end, in px, is there. */
  threshold?: number;
}

/** Keeps the newest words in view until the reader scrolls back. */
export function useMaintainScrollAtEnd(
  scrollViewRef: RefObject<ScrollView | null>,
  { isAtBottom: shared, threshold = 50 }: Options = {},
) {
  const own = useSharedValue(true);
  const isAtBottom = shared ?? own;
  const place = useRef({ offset: 0, viewHeight: 0, contentHeight: 0 });

  /** The end also moves away by itself, when words come: only a reader who moves up has left it. */
  const update = (next: Partial<typeof place.current>) => {
    const before = place.current.offset;
    const { offset, viewHeight, contentHeight } = Object.assign(place.current, next);
    const isNear = contentHeight - offset - viewHeight <= threshold;
    isAtBottom.set(isNear || (isAtBottom.get() && offset >= before));
  };

  const showEnd = () => {
    if (isAtBottom.get())
      requestAnimationFrame(() => scrollViewRef.current?.scrollToEnd({ animated: false }));
  };

  return {
    isAtBottom,
    handleScroll({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) {
      const { contentOffset, contentSize, layoutMeasurement } = nativeEvent;
      update({
        offset: contentOffset.y,
        viewHeight: layoutMeasurement.height,
        contentHeight: contentSize.height,
      });
    },
    handleLayout({ nativeEvent }: LayoutChangeEvent) {
      update({ viewHeight: nativeEvent.layout.height });
      showEnd();
    },
    handleContentSizeChange(_width: number, contentHeight: number) {
      place.current.contentHeight = contentHeight;
      showEnd();
    },
  };
}
