import { type ReactNode, useState } from "react";
import { ScrollView, type ScrollViewProps, View } from "react-native";
import { commitNow } from "#/src/platform/commit-now";
import { useWindowSize } from "#/src/platform/window";

interface WindowedListProps<Item> extends Pick<ScrollViewProps, "contentContainerStyle" | "testID"> {
  items: readonly Item[];
  /** The same for every item. */
  itemHeight: number;
  renderItem: (item: Item) => ReactNode;
  keyOf: (item: Item) => string;
  /** Below the last item. */
  footer?: ReactNode;
}

/**
 * A long list of equal rows. It keeps a window's height of them drawn above and below those in sight, and draws the
 * next ones within the scroll's own frame, so that no fling outruns them.
 */
export function WindowedList<Item>({
  items,
  itemHeight,
  renderItem,
  keyOf,
  footer,
  ...scrollView
}: WindowedListProps<Item>) {
  const { height } = useWindowSize();
  const step = Math.ceil(height / 2 / itemHeight);
  const [page, setPage] = useState(0);

  const drawn = step * 7;
  const first = Math.max(0, Math.min((page - 2) * step, items.length - drawn));

  return (
    <ScrollView
      {...scrollView}
      className="flex-1"
      scrollEventThrottle={1}
      onScroll={({ nativeEvent }) => {
        const next = Math.max(0, Math.floor(nativeEvent.contentOffset.y / itemHeight / step));
        if (next !== page) commitNow(() => setPage(next));
      }}
    >
      <View role="list" style={{ height: items.length * itemHeight, paddingTop: first * itemHeight }}>
        {items.slice(first, first + drawn).map((item) => (
          <View key={keyOf(item)} role="listitem" style={{ height: itemHeight }}>
            {renderItem(item)}
          </View>
        ))}
      </View>
      {footer}
    </ScrollView>
  );
}
