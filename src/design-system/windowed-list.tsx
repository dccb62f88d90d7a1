import { type ReactNode, type Ref, useImperativeHandle, useRef, useState } from "react";
import { ScrollView, type ScrollViewProps, View } from "react-native";
import { commitNow } from "#/src/platform/commit-now";
import { useWindowSize } from "#/src/platform/window";

export interface WindowedListHandle {
  /** Puts that item at the upper edge. */
  scrollToIndex(index: number): void;
}

interface WindowedListProps<Item>
  extends Pick<
    ScrollViewProps,
    "contentContainerStyle" | "keyboardShouldPersistTaps" | "showsVerticalScrollIndicator" | "testID"
  > {
  ref?: Ref<WindowedListHandle>;
  items: readonly Item[];
  /** The same for every item. */
  itemHeight: number;
  renderItem: (item: Item) => ReactNode;
  keyOf: (item: Item) => string;
  /** Above the first item, as high as it likes. */
  header?: ReactNode;
  /** Below the last item. */
  footer?: ReactNode;
}

/**
 * A long list of equal rows. It keeps a window's height of them drawn above and below those in sight, and draws the
 * next ones within the scroll's own frame, so that no fling outruns them.
 */
export function WindowedList<Item>({
  ref,
  items,
  itemHeight,
  renderItem,
  keyOf,
  header,
  footer,
  ...scrollView
}: WindowedListProps<Item>) {
  const { height } = useWindowSize();
  // Half a window's rows; the list is drawn anew each time that many have passed.
  const step = Math.ceil(height / 2 / itemHeight);
  const [page, setPage] = useState(0);
  const scroller = useRef<ScrollView>(null);
  const headerHeight = useRef(0);
  useImperativeHandle(ref, () => ({
    scrollToIndex: (index) =>
      scroller.current?.scrollTo({ y: headerHeight.current + index * itemHeight, animated: false }),
  }));

  const end = Math.min((page + 5) * step, items.length);
  const first = Math.max(0, Math.min(page - 2, Math.floor(end / step) - 5) * step);

  return (
    <ScrollView
      {...scrollView}
      ref={scroller}
      className="flex-1"
      scrollEventThrottle={1}
      onScroll={({ nativeEvent }) => {
        const next = Math.max(
          0,
          Math.floor((nativeEvent.contentOffset.y - headerHeight.current) / itemHeight / step),
        );
        if (next !== page) commitNow(() => setPage(next));
      }}
    >
      {header ? (
        <View
          onLayout={({ nativeEvent }) => {
            headerHeight.current = nativeEvent.layout.height;
          }}
        >
          {header}
        </View>
      ) : null}
      <View role="list" style={{ height: items.length * itemHeight, paddingTop: first * itemHeight }}>
        {items.slice(first, end).map((item) => (
          <View key={keyOf(item)} role="listitem" style={{ height: itemHeight }}>
            {renderItem(item)}
          </View>
        ))}
      </View>
      {footer}
    </ScrollView>
  );
}
