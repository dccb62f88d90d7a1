/*
 * Holds the measurements that the parts of a collapsing header share. The title and subtitle
 * report their heights, the scroll view reports its offset, and the header's height, the collapse
 * distance and the content's padding are derived from them. These are shared values, so scrolling
 * moves the header without rendering React components.
 */
import { createContext, use } from "react";
import {
  type DerivedValue,
  type ScrollHandlerProcessed,
  type SharedValue,
  useAnimatedScrollHandler,
  useDerivedValue,
  useSharedValue,
} from "react-native-reanimated";
import { useFontScale, useInsets } from "#/src/platform/window";
import {
  CONTENT_TOP_GAP,
  IDENTITY_VERTICAL_GAP,
  MAX_FONT_SCALE_COLLAPSED,
  MAX_FONT_SCALE_EXPANDED,
  NATIVE_HEADER_CLEARANCE,
  TITLE_LINE_HEIGHT_EXPANDED,
  TITLE_TOP_OFFSET,
} from "./constants";

interface AnimatedDetailsLayoutValue {
  scrollY: SharedValue<number>;
  titleHeight: SharedValue<number>;
  /** 0 while there is no subtitle. */
  subtitleHeight: SharedValue<number>;
  identityHeaderHeight: DerivedValue<number>;
  collapseDistance: DerivedValue<number>;
  contentTopPadding: DerivedValue<number>;
  scrollHandler: ScrollHandlerProcessed;
  fontScales: { expanded: number; collapsed: number };
}

export const AnimatedDetailsLayoutContext = createContext<AnimatedDetailsLayoutValue | null>(null);

export function useAnimatedDetailsLayout(): AnimatedDetailsLayoutValue {
  const layout = use(AnimatedDetailsLayoutContext);
  if (!layout)
    throw new Error("AnimatedDetailsLayout slots must be rendered inside AnimatedDetailsLayout.Root");
  return layout;
}

export function useCreateLayout(): AnimatedDetailsLayoutValue {
  const { top } = useInsets();
  const fontScale = useFontScale();
  const fontScales = {
    expanded: Math.min(fontScale, MAX_FONT_SCALE_EXPANDED),
    collapsed: Math.min(fontScale, MAX_FONT_SCALE_COLLAPSED),
  };
  const scrollY = useSharedValue(0);
  const titleHeight = useSharedValue(TITLE_LINE_HEIGHT_EXPANDED);
  const subtitleHeight = useSharedValue(0);
  // With a title of 28 and no subtitle this is 226 + 28 = 254; a subtitle of 28 adds itself and a
  // gap of 12, which makes 294.
  const identityHeaderHeight = useDerivedValue(() => {
    const subtitle = subtitleHeight.get();
    return TITLE_TOP_OFFSET + titleHeight.get() + (subtitle > 0 ? IDENTITY_VERTICAL_GAP + subtitle : 0);
  });
  // How far to scroll until the header is collapsed: 254 - 44 = 210. Never negative, as
  // `interpolateHeader` takes offsets below 0 for overscroll.
  const collapseDistance = useDerivedValue(() =>
    Math.max(0, identityHeaderHeight.get() - NATIVE_HEADER_CLEARANCE),
  );
  // The top inset is a plain number from React, so it must be a dependency to be followed.
  const contentTopPadding = useDerivedValue(() => top + identityHeaderHeight.get() + CONTENT_TOP_GAP, [top]);
  const scrollHandler = useAnimatedScrollHandler(({ contentOffset }) => {
    scrollY.set(contentOffset.y);
  });
  return {
    scrollY,
    titleHeight,
    subtitleHeight,
    identityHeaderHeight,
    collapseDistance,
    contentTopPadding,
    scrollHandler,
    fontScales,
  };
}
