import { type ReactNode, useState } from "react";
import { type LayoutChangeEvent, type StyleProp, View, type ViewStyle } from "react-native";
import Animated, {
  Easing,
  measure,
  useAnimatedReaction,
  useAnimatedRef,
  useAnimatedScrollHandler,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { scheduleOnUI } from "react-native-worklets";
import { cn } from "#/src/design-system/cn";
import { hexToRgbTriplet } from "#/src/design-system/hex-to-rgb-triplet";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { useTheme } from "#/src/design-system/theme";
import type { ConsentStatement } from "./consent-statements";
import { ConsentStatementContent } from "./statement-content";

const SCROLL_END_THRESHOLD = 2;
const FADE_ANIMATION_DURATION_MS = 150;

type FadeSurface = "neutral" | "transparentFills";

interface ChromeOptions {
  fadeSurface: FadeSurface;
  fitToContent: boolean;
}

/** Whether more text lies below the edge; overscrolling doesn't count. */
export function hasMoreBelow(viewportHeight: number, contentHeight: number, scrollY: number): boolean {
  "worklet";
  if (viewportHeight <= 0 || contentHeight <= 0) return false;
  const range = Math.max(0, contentHeight - viewportHeight);
  const offset = Math.min(Math.max(scrollY, 0), range);
  return range - offset > SCROLL_END_THRESHOLD;
}

function useFadeColors(surface: FadeSurface): [string, string] {
  const { background, transparent } = useTheme().tokens.colors;
  if (surface === "transparentFills") return [transparent.fills.thinner, transparent.fills.thick];
  const triplet = hexToRgbTriplet(background.neutral.strong);
  return [`rgba(${triplet}, 0)`, `rgba(${triplet}, 1)`];
}

function useConsentStatementPanelChrome({ fadeSurface, fitToContent }: ChromeOptions) {
  const fadeColors = useFadeColors(fadeSurface);
  const scrollRef = useAnimatedRef<Animated.ScrollView>();
  const viewportHeight = useSharedValue(0);
  const contentHeight = useSharedValue(0);
  const scrollY = useSharedValue(0);
  const fadeOpacity = useSharedValue(0);
  const [maxHeight, setMaxHeight] = useState<number>();

  const handleScroll = useAnimatedScrollHandler((event) => {
    viewportHeight.set(event.layoutMeasurement.height);
    contentHeight.set(event.contentSize.height);
    scrollY.set(event.contentOffset.y);
  });

  useAnimatedReaction(
    () => hasMoreBelow(viewportHeight.get(), contentHeight.get(), scrollY.get()),
    (shows, previous) => {
      if (shows === previous) return;
      fadeOpacity.set(
        withTiming(shows ? 1 : 0, {
          duration: FADE_ANIMATION_DURATION_MS,
          easing: Easing.out(Easing.cubic),
        }),
      );
    },
  );

  return {
    handleLayout: ({ nativeEvent }: LayoutChangeEvent) => viewportHeight.set(nativeEvent.layout.height),
    fadeColors,
    fadeStyle: useAnimatedStyle(() => ({ opacity: fadeOpacity.get() })),
    fitToContentStyle: fitToContent && maxHeight ? { maxHeight } : undefined,
    handleContentSizeChange: (_width: number, height: number) => {
      contentHeight.set(height);
      scheduleOnUI(() => {
        "worklet";
        const frame = measure(scrollRef);
        if (frame) viewportHeight.set(frame.height);
      });
      setMaxHeight(height);
    },
    handleScroll,
    scrollRef,
  };
}

interface CardProps {
  className?: string;
  style?: StyleProp<ViewStyle>;
  testID?: string;
}

interface ConsentStatementPanelFrameProps extends CardProps, Partial<ChromeOptions> {
  scrollable?: boolean;
  contentContainerClassName?: string;
  scrollTestID?: string;
  bottomFadeTestID?: string;
  children?: ReactNode;
}

const CARD = "rounded-[24px] bg-neutral-strong";

export const ConsentStatementPanelFrame = ({
  scrollable = true,
  ...props
}: ConsentStatementPanelFrameProps) =>
  scrollable ? (
    <ScrollingFrame {...props} />
  ) : (
    <View testID={props.testID} className={cn(CARD, props.className)} style={props.style}>
      {props.children}
    </View>
  );

function ScrollingFrame({
  fadeSurface = "neutral",
  fitToContent = false,
  contentContainerClassName,
  testID,
  scrollTestID = testID && `${testID}.scroll`,
  bottomFadeTestID = testID && `${testID}.bottom-fade`,
  className,
  style,
  children,
}: Omit<ConsentStatementPanelFrameProps, "scrollable">) {
  const chrome = useConsentStatementPanelChrome({ fadeSurface, fitToContent });
  return (
    <View
      testID={testID}
      className={cn("min-h-0 shrink overflow-hidden", CARD, className)}
      style={[style, chrome.fitToContentStyle]}
    >
      <Animated.ScrollView
        ref={chrome.scrollRef}
        showsVerticalScrollIndicator
        nestedScrollEnabled
        keyboardShouldPersistTaps="always"
        scrollEventThrottle={16}
        onLayout={chrome.handleLayout}
        onScroll={chrome.handleScroll}
        onContentSizeChange={chrome.handleContentSizeChange}
        contentContainerClassName={contentContainerClassName}
        testID={scrollTestID}
      >
        {children}
      </Animated.ScrollView>
      <Animated.View
        pointerEvents="none"
        className="absolute inset-x-0 bottom-0 h-14 max-h-1/3"
        style={chrome.fadeStyle}
        testID={bottomFadeTestID}
      >
        <LinearGradient colors={chrome.fadeColors} style={{ flex: 1 }} />
      </Animated.View>
    </View>
  );
}

/** The text of a consent. It fades out at its lower edge while there is more to scroll to. */
export const ConsentStatementPanel = ({
  statement,
  fitToContent,
  testID,
  ...card
}: CardProps & { statement: ConsentStatement; fitToContent?: boolean }) => (
  <ConsentStatementPanelFrame {...card} fitToContent={fitToContent} testID={testID}>
    <ConsentStatementContent statement={statement} testID={testID && `${testID}.content`} />
  </ConsentStatementPanelFrame>
);
