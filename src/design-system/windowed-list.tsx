import {
  type ReactNode,
  type Ref,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from "react";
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
  /** The same for every item, or told for each without drawing it. */
  itemHeight: number | ((item: Item) => number);
  renderItem: (item: Item) => ReactNode;
  keyOf: (item: Item) => string;
  /** Above the first item, as high as it likes. */
  header?: ReactNode;
  /** Below the last item. */
  footer?: ReactNode;
  /** The last item is near; asked again once there are more. */
  onEndReached?: () => void;
}

interface Places {
  topOf(index: number): number;
  indexAt(offset: number): number;
}

const evenPlaces = (height: number): Places => ({
  topOf: (index) => index * height,
  indexAt: (offset) => Math.floor(offset / height),
});

function placesOf(heights: readonly number[]): Places {
  const tops = [0];
  let end = 0;
  for (const height of heights) {
    end += height;
    tops.push(end);
  }
  return {
    topOf: (index) => tops[index] ?? end,
    indexAt(offset) {
      let [low, high] = [0, heights.length];
      while (low < high) {
        const middle = (low + high + 1) >> 1;
        if ((tops[middle] ?? end) <= offset) low = middle;
        else high = middle - 1;
      }
      return low;
    },
  };
}

interface ListItemProps<Item> {
  item: Item;
  height: number;
  renderItem: (item: Item) => ReactNode;
}

/** A component of its own, so that scrolling renders only those rows again that have changed. */
const ListItem = <Item,>({ item, height, renderItem }: ListItemProps<Item>) => (
  <View role="listitem" style={{ height }}>
    {renderItem(item)}
  </View>
);

/**
 * A long list of rows whose heights are known. It keeps a window's height of them drawn above and below those in
 * sight, and draws the next ones within the scroll's own frame, so that no fling outruns them.
 */
export function WindowedList<Item>({
  ref,
  items,
  itemHeight,
  renderItem,
  keyOf,
  header,
  footer,
  onEndReached,
  ...scrollView
}: WindowedListProps<Item>) {
  // The list is drawn anew each time half a window has passed.
  const step = useWindowSize().height / 2;
  const [page, setPage] = useState(0);
  const scroller = useRef<ScrollView>(null);
  const headerHeight = useRef(0);
  const places = typeof itemHeight === "number" ? evenPlaces(itemHeight) : placesOf(items.map(itemHeight));
  useImperativeHandle(ref, () => ({
    scrollToIndex: (index) =>
      scroller.current?.scrollTo({ y: headerHeight.current + places.topOf(index), animated: false }),
  }));

  const height = places.topOf(items.length);
  // A list can have grown shorter than it was scrolled.
  const shownPage = Math.max(0, Math.min(page, Math.ceil(height / step) - 2));
  const first = places.indexAt(Math.max(0, shownPage - 2) * step);
  // The first rows are on the screen before those out of sight are drawn.
  const reach = useDeferredValue(items.length > 0 ? 5 : 2, 2);
  const end = Math.min(places.indexAt((shownPage + reach) * step) + 1, items.length);

  // Rows added above must not move those in sight: the user may be about to touch one.
  const scrolledTo = useRef(0);
  const drawn = useRef({ items, places });
  useLayoutEffect(() => {
    const before = drawn.current;
    drawn.current = { items, places };
    const offset = scrolledTo.current - headerHeight.current;
    if (offset <= 0 || items.length <= before.items.length) return;
    const index = before.places.indexAt(offset);
    const item = before.items[index];
    const key = item && keyOf(item);
    const next = items.findIndex((other) => keyOf(other) === key);
    const shift = next === -1 ? 0 : places.topOf(next) - before.places.topOf(index);
    if (shift !== 0) scroller.current?.scrollTo({ y: scrolledTo.current + shift, animated: false });
  });

  const reachEnd = useEffectEvent(() => onEndReached?.());
  const endReachedAt = end === items.length ? end : undefined;
  useEffect(() => {
    if (endReachedAt) reachEnd();
  }, [endReachedAt]);

  return (
    <ScrollView
      {...scrollView}
      ref={scroller}
      className="flex-1"
      scrollEventThrottle={1}
      onScroll={({ nativeEvent }) => {
        scrolledTo.current = nativeEvent.contentOffset.y;
        const next = Math.max(0, Math.floor((nativeEvent.contentOffset.y - headerHeight.current) / step));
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
      <View role="list" style={{ height, paddingTop: places.topOf(first) }}>
        {items.slice(first, end).map((item) => (
          <ListItem
            key={keyOf(item)}
            item={item}
            height={typeof itemHeight === "number" ? itemHeight : itemHeight(item)}
            renderItem={renderItem}
          />
        ))}
      </View>
      {footer}
    </ScrollView>
  );
}
