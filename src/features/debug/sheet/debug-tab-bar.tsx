/*
 * Draws a scrollable strip of tab labels with an indicator that glides between them as the pager
 * moves. Each label's measured place is used twice: here, to scroll the active label towards the
 * middle, and in the parent, which passes the places back as a shared value for the indicator. The
 * active index drives colour and centring through React, while the indicator works from shared
 * values alone.
 */
import { useEffect, useRef, useState } from "react";
import { type LayoutRectangle, Pressable, ScrollView, View } from "react-native";
import Animated, { type SharedValue, useAnimatedStyle } from "react-native-reanimated";
import { Text } from "#/src/design-system/text";
import type { DebugTabConfig } from "./tab-registry";

/**
 * Serves as the strip's padding and as a term in the centring sum; both must use the same number.
 */
const SIDE_SPACE = 20;

export type LabelPlace = Pick<LayoutRectangle, "x" | "width">;

interface DebugTabBarProps {
  tabs: readonly DebugTabConfig[];
  activeIndex: number;
  scrollX: SharedValue<number>;
  /** 0 until every label has been measured. */
  pageWidthSV: SharedValue<number>;
  /**
   * In tab order, one entry per page, so a page index can be used to look up its label.
   */
  tabPositions: SharedValue<readonly LabelPlace[]>;
  onTabPress: (index: number) => void;
  onTabLayout: (index: number, place: LabelPlace) => void;
}

/**
 * Has to be rendered inside the same row as the labels, since its left offset uses their
 * coordinates.
 */
function Indicator({
  scrollX,
  pageWidthSV,
  tabPositions,
}: Pick<DebugTabBarProps, "scrollX" | "pageWidthSV" | "tabPositions">) {
  const style = useAnimatedStyle(() => {
    const places = tabPositions.get();
    const pageWidth = pageWidthSV.get();
    const last = places.length - 1;
    // A width of 0 keeps the bar unseen until the measurements are in, and also avoids dividing by
    // zero.
    if (last < 0 || pageWidth === 0) return { left: 0, width: 0 };
    const progress = scrollX.get() / pageWidth;
    // Clamped because the pager may bounce past its ends: a progress of -0.1 would floor to -1,
    // which is no label.
    const from = Math.min(Math.max(Math.floor(progress), 0), last);
    // On the last page both ends are the same label, so pulling beyond it leaves the bar where it
    // is.
    const [left, right] = [places[from], places[Math.min(from + 1, last)]];
    if (!left || !right) return { left: 0, width: 0 };
    // The fraction of the way to the next label. At progress 1.25 it is 0.25: between a label at
    // 80, 60 wide, and one at 140, 100 wide, the bar sits at 95 and is 70 wide.
    const part = progress - from;
    return {
      left: left.x + (right.x - left.x) * part,
      width: left.width + (right.width - left.width) * part,
    };
  });
  return (
    <Animated.View className="absolute bottom-0 h-1 rounded-full bg-brand-strong-enabled" style={style} />
  );
}

/** The tabs' names; the bar under them follows the finger from page to page. */
export function DebugTabBar({ tabs, activeIndex, onTabPress, onTabLayout, ...animated }: DebugTabBarProps) {
  const strip = useRef<ScrollView>(null);
  const [places, setPlaces] = useState<Record<string, LabelPlace>>({});
  const [width, setWidth] = useState(0);
  const [contentWidth, setContentWidth] = useState(0);

  // Undefined until the active label has been measured, which makes the effect below wait.
  const active = places[tabs[activeIndex]?.id ?? ""];
  useEffect(() => {
    if (!active || width === 0) return;
    // Label positions are relative to the row inside the padding, so the padding is added back. A
    // label at 300, 80 wide, in a strip 400 wide gives 20 + 300 + 40 - 200 = 160.
    const centred = SIDE_SPACE + active.x + active.width / 2 - width / 2;
    // Keeps the target within the scrollable range: with content 500 wide, that 160 becomes 100.
    // Content narrower than the strip gives 0.
    const x = Math.min(Math.max(centred, 0), Math.max(contentWidth - width, 0));
    strip.current?.scrollTo({ x, animated: true });
  }, [active, width, contentWidth]);

  return (
    <View className="border-b border-neutral-weaker">
      <ScrollView
        ref={strip}
        horizontal
        showsHorizontalScrollIndicator={false}
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        onContentSizeChange={setContentWidth}
        contentContainerStyle={{ paddingHorizontal: SIDE_SPACE }}
      >
        <View role="tablist" className="flex-row">
          {tabs.map(({ id, label }, index) => (
            <Pressable
              key={id}
              role="tab"
              aria-selected={index === activeIndex}
              onPress={() => onTabPress(index)}
              onLayout={({ nativeEvent }) => {
                // Taken out of the event first, because the state updater below may run after this
                // handler has returned.
                const { x, width: labelWidth } = nativeEvent.layout;
                const place = { x, width: labelWidth };
                // Keyed by id here, while the parent receives the same place by index to line it
                // up with the pages.
                setPlaces((known) => ({ ...known, [id]: place }));
                onTabLayout(index, place);
              }}
              className={`px-3 py-3 ${index > 0 ? "border-l border-neutral-weaker" : ""}`}
            >
              <Text
                variant="body2High"
                className={index === activeIndex ? "text-brand-strong" : "text-neutral-weak"}
              >
                {label}
              </Text>
            </Pressable>
          ))}
          <Indicator {...animated} />
        </View>
      </ScrollView>
    </View>
  );
}
