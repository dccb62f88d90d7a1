/*
 * Lays out the debugger as a header, a tab bar, a horizontal pager and an optional footer. The
 * container's layout gives the page width, and only then is the pager mounted. Scrolling writes
 * the offset to a shared value that moves the tab bar's indicator, and passing the middle between
 * two pages sends the new index to the debug store. The store's index comes back as the active
 * tab, so a reopened sheet can return to the page it was left on.
 */
import { useEffect, useRef, useState } from "react";
import { Pressable, View } from "react-native";
import Animated, { useAnimatedScrollHandler, useSharedValue } from "react-native-reanimated";
import { scheduleOnRN } from "react-native-worklets";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { debugActions, useDebugStore } from "#/src/foundation/debug";
import { DebugTabBar, type LabelPlace } from "./debug-tab-bar";
import { useDebugTabs } from "./tab-registry";

const TITLE = "Debugger";
const CLOSE_SIGN = "✕";
const BULLET = "•";

interface BuildInfo {
  version: string;
  buildNumber: string;
  env: string;
  /**
   * May be empty, in which case the footer leaves it out.
   */
  branch: string;
}

const DebugHeader = ({ onDismiss }: { onDismiss: () => void }) => (
  <View className="flex-row items-center justify-end gap-2 px-5 pb-1 pt-5">
    <MavuIcon name="mavu-logo" size={16} className="text-icon-secondary-strong" />
    <Text variant="caption1Normal" className="text-neutral-weak">
      {TITLE}
    </Text>
    <Pressable
      role="button"
      aria-label="Close debugger"
      onPress={onDismiss}
      hitSlop={6}
      className="ml-2 size-9 items-center justify-center rounded-full bg-neutral-weak active:opacity-80"
    >
      <Text variant="body2High" allowFontScaling={false} className="text-neutral-strongest">
        {CLOSE_SIGN}
      </Text>
    </Pressable>
  </View>
);

function DebugFooter({ buildInfo }: { buildInfo: BuildInfo }) {
  const { version, buildNumber, branch, env } = buildInfo;
  // Each fact gets a bullet after it because the environment always comes last. Version 1.2.0,
  // build 45 and branch main read as "v1.2.0 •", "45 •", "main •" and then the environment in
  // capitals.
  const facts = [`v${version}`, buildNumber, ...(branch ? [branch] : [])];
  return (
    <View className="flex-row flex-wrap items-center justify-center gap-x-2 border-t border-neutral-weaker px-5 py-3">
      {facts.map((fact) => (
        <Text key={fact} variant="caption1Normal" className="text-neutral-weak">
          {`${fact}  ${BULLET}`}
        </Text>
      ))}
      <Text variant="caption2High" className="text-neutral-weak">
        {env.toUpperCase()}
      </Text>
    </View>
  );
}

interface DebugPanelContentProps {
  buildInfo?: BuildInfo;
  onDismiss: () => void;
}

/** One page for each registered tab, side by side. */
export function DebugPanelContent({ buildInfo, onDismiss }: DebugPanelContentProps) {
  const tabs = useDebugTabs();
  const stored = useDebugStore((state) => state.activeTabIndex);
  // The stored index can exceed the tabs registered now: 5 with three tabs becomes 2. The inner
  // maximum keeps the result at 0 when there are no tabs.
  const activeIndex = Math.min(stored, Math.max(tabs.length - 1, 0));
  const pager = useRef<Animated.ScrollView>(null);
  const [width, setWidth] = useState(0);
  const scrollX = useSharedValue(0);
  // Stays 0 until the page and all labels have been measured; the indicator and the scroll handler
  // both read 0 as not ready.
  const pageWidthSV = useSharedValue(0);
  const tabPositions = useSharedValue<readonly LabelPlace[]>([]);
  // Remembers the index last reported by scrolling, so that the many scroll events within one page
  // don't each call the store.
  const lastSetIndex = useSharedValue(activeIndex);
  const [places, setPlaces] = useState<Record<number, LabelPlace>>({});

  useEffect(() => {
    // Labels not yet measured drop out of the list, so its length equals the number of tabs only
    // once all have reported. Publishing a partial list would pair labels with the wrong pages.
    const all = tabs.flatMap((_, index) => places[index] ?? []);
    if (width === 0 || all.length !== tabs.length) return;
    tabPositions.set(all);
    pageWidthSV.set(width);
  }, [tabs, places, width, tabPositions, pageWidthSV]);

  // Holds the page to restore on first layout, and 0 once that is done.
  const firstIndex = useRef(activeIndex);
  useEffect(() => {
    // Waits for a width; page 0 needs no jump, as the pager starts there. Resetting the ref makes
    // this a one-time step, so a later width change doesn't throw the user back to the first page
    // shown.
    if (width === 0 || firstIndex.current === 0) return;
    const x = firstIndex.current * width;
    firstIndex.current = 0;
    // Set by hand so the indicator starts in place without waiting for a scroll event. Index 2 at
    // a width of 400 gives 800.
    scrollX.set(x);
    pager.current?.scrollTo({ x, animated: false });
  }, [width, scrollX]);

  // Runs as a worklet on the UI thread, which lets the indicator follow the finger without a React
  // render.
  const onScroll = useAnimatedScrollHandler(({ contentOffset }) => {
    scrollX.set(contentOffset.x);
    if (pageWidthSV.get() === 0) return;
    // Rounding switches tabs at the halfway point: at a width of 400, an offset of 580 gives 1 and
    // 620 gives 2. The check above prevents a division by zero.
    const index = Math.round(contentOffset.x / pageWidthSV.get());
    if (index === lastSetIndex.get()) return;
    lastSetIndex.set(index);
    // The store action is ordinary JavaScript and can't be called straight from the UI thread, so
    // it is handed over to the React Native runtime.
    scheduleOnRN(debugActions.setActiveTabIndex, index);
  });

  if (tabs.length === 0) {
    return (
      <View className="flex-1 items-center justify-center bg-neutral-strongest">
        <Text className="text-neutral-strongest">No debug tabs registered</Text>
      </View>
    );
  }
  return (
    <View
      className="flex-1 bg-neutral-strongest"
      onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
    >
      <DebugHeader onDismiss={onDismiss} />
      <DebugTabBar
        tabs={tabs}
        activeIndex={activeIndex}
        scrollX={scrollX}
        pageWidthSV={pageWidthSV}
        tabPositions={tabPositions}
        onTabLayout={(index, place) => setPlaces((known) => ({ ...known, [index]: place }))}
        onTabPress={(index) => {
          // Updates the store at once, so the choice doesn't depend on scroll events arriving, and
          // then moves the pager to the start of that page.
          debugActions.setActiveTabIndex(index);
          pager.current?.scrollTo({ x: index * width, animated: true });
        }}
      />
      {width > 0 ? (
        <Animated.ScrollView
          ref={pager}
          horizontal
          pagingEnabled
          showsHorizontalScrollIndicator={false}
          scrollEventThrottle={16}
          onScroll={onScroll}
          className="flex-1"
        >
          {tabs.map(({ id, component: Tab }, index) => (
            // A browser wraps each page once more: it would grow with its content instead of scrolling it.
            <View key={id} className="web:flex-1" style={{ width }} aria-hidden={index !== activeIndex}>
              <Tab />
            </View>
          ))}
        </Animated.ScrollView>
      ) : (
        <View className="flex-1" />
      )}
      {buildInfo ? <DebugFooter buildInfo={buildInfo} /> : null}
    </View>
  );
}
