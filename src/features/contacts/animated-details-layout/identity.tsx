/*
 * Draws the picture, title and subtitle of a header that collapses while the content scrolls. Each
 * part lies at the top of the header and is moved by a transform, which `interpolateHeader`
 * computes from the shared scroll offset and collapse distance. The title and subtitle also write
 * their measured heights back to the layout, and these in turn set the collapse distance. Those
 * heights therefore must not follow the shrinking letters, or scrolling would change the distance
 * that it is measured against.
 */
import { type ComponentProps, type ReactNode, useEffect } from "react";
import type { LayoutChangeEvent, StyleProp, TextStyle, ViewStyle } from "react-native";
import { View } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { AnimatedText } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { GlassCapsuleBackground } from "#/src/platform/native-ui";
import { useInsets, useWindowSize } from "#/src/platform/window";
import * as sizes from "./constants";
import { useAnimatedDetailsLayout } from "./context";
import { type HeaderStops, interpolateHeader } from "./interpolate-header";

interface PartProps {
  children?: ReactNode;
  className?: string;
  style?: StyleProp<ViewStyle>;
}

type AnimatedTextProps = Omit<ComponentProps<typeof AnimatedText>, "style"> & {
  children?: ReactNode;
  style?: StyleProp<TextStyle>;
};

/**
 * The title's width in the collapsed header, and its lower limit in the expanded one.
 */
const NARROWEST_TITLE = 228;
const TITLE_MARGIN = 64;

const VEIL_FADE = 24;

/** Keeps content that is scrolled under the collapsed header from showing through it. */
function Veil() {
  const { scrollY, collapseDistance, subtitleHeight } = useAnimatedDetailsLayout();
  const { top } = useInsets();
  const { weaker } = useTheme().tokens.colors.background.beige;
  // The fade starts only where the collapse ends, since the collapse distance is subtracted first.
  // With a distance of 210, the opacity is 0 up to an offset of 210, 0.5 at 222 and 1 from 234.
  // The height is the top inset plus 68, or plus 92 with a subtitle.
  const style = useAnimatedStyle(
    () => ({
      height:
        top +
        (subtitleHeight.get() > 0
          ? sizes.COMPACT_SUBTITLE_TOP_OFFSET + sizes.SUBTITLE_HEIGHT_COLLAPSED
          : sizes.COMPACT_SUBTITLE_TOP_OFFSET),
      opacity: interpolateHeader(scrollY.get() - collapseDistance.get(), VEIL_FADE, [0, 0, 1]),
    }),
    [top],
  );
  return (
    <Animated.View
      aria-hidden
      className="pointer-events-none absolute inset-x-0 top-0 z-10 bg-beige-weaker"
      style={style}
    >
      <LinearGradient
        colors={[weaker, `${weaker}00`]}
        style={{ position: "absolute", top: "100%", left: 0, right: 0, height: VEIL_FADE }}
      />
    </Animated.View>
  );
}

/** Lies over the content, which can be scrolled under it. */
export function Header({ children, className, style }: PartProps) {
  const { identityHeaderHeight } = useAnimatedDetailsLayout();
  const { top } = useInsets();
  // Stays at the expanded height while scrolling; only the parts inside move. It doesn't block
  // touches on the content below, as the view ignores pointer events.
  const height = useAnimatedStyle(() => ({ height: identityHeaderHeight.get() }));
  return (
    <>
      <Veil />
      <Animated.View
        className={cn("pointer-events-none z-10 items-center", className)}
        style={[{ position: "absolute", left: 0, right: 0, top }, height, style]}
      >
        {children}
      </Animated.View>
    </>
  );
}

/**
 * Pulled down by 120, at rest, and collapsed. The last scale is 40 / 170, so the picture ends up
 * 40 wide.
 */
const AVATAR_SCALE: HeaderStops = [sizes.OVERSCROLL_REFERENCE_SCALE, 1, sizes.AVATAR_SCALE_COLLAPSED];
const AVATAR_TOP: HeaderStops = [sizes.AVATAR_OVERSCROLL_TOP_OFFSET, sizes.AVATAR_TOP_OFFSET, 0];

export function Avatar({ children, className, style, testID }: PartProps & { testID?: string }) {
  const { scrollY, collapseDistance } = useAnimatedDetailsLayout();
  // Collapsed, `translateY` is 0 + 170 * (40 / 170 - 1) / 2 = -65. The unscaled box then has its
  // centre at 20, and the picture of 40 reaches from 0 to 40. Pulled down by 120, it is 62 + 15.3
  // = 77.3, which puts the enlarged picture's upper edge at 62.
  const transform = useAnimatedStyle(() => {
    const [offset, distance] = [scrollY.get(), collapseDistance.get()];
    const scale = interpolateHeader(offset, distance, AVATAR_SCALE);
    const top = interpolateHeader(offset, distance, AVATAR_TOP);
    // The picture is scaled about its centre, so it has to be moved for its upper edge to be at `top`.
    const translateY = top + (sizes.AVATAR_SIZE_EXPANDED * (scale - 1)) / 2;
    return { transform: [{ translateY }, { scale }] };
  });
  return (
    <Animated.View
      testID={testID}
      renderToHardwareTextureAndroid
      className={className}
      style={[
        {
          position: "absolute",
          top: 0,
          left: "50%",
          marginLeft: -sizes.AVATAR_SIZE_EXPANDED / 2,
          width: sizes.AVATAR_SIZE_EXPANDED,
          height: sizes.AVATAR_SIZE_EXPANDED,
        },
        transform,
        style,
      ]}
    >
      {children}
    </Animated.View>
  );
}

/** The font size at each scroll offset. It includes the phone's font scale, so the text itself must not scale. */
function useLetters(fontSize: [expanded: number, collapsed: number], lineHeight: [number, number]) {
  const { scrollY, collapseDistance, fontScales } = useAnimatedDetailsLayout();
  const { expanded, collapsed } = fontScales;
  // The first two stops are equal, so letters don't grow while the content is pulled down. With a
  // phone font scale of 2, a title goes from 22 * 1.6 = 35.2 to 16 * 1.2 = 19.2, as each end has
  // its own limit.
  const stops = ([large, small]: [number, number]): HeaderStops => [
    large * expanded,
    large * expanded,
    small * collapsed,
  ];
  const [fontSizes, lineHeights] = [stops(fontSize), stops(lineHeight)];
  return useAnimatedStyle(
    () => ({
      fontSize: interpolateHeader(scrollY.get(), collapseDistance.get(), fontSizes),
      lineHeight: interpolateHeader(scrollY.get(), collapseDistance.get(), lineHeights),
    }),
    [fontSizes, lineHeights],
  );
}

/**
 * Pulled down by 120 the title is at 62 + 200.6 + 12 = 274.6, at rest at 44 + 170 + 12 = 226, and
 * collapsed at 44.
 */
const TITLE_TOP: HeaderStops = [
  sizes.TITLE_OVERSCROLL_TOP_OFFSET,
  sizes.TITLE_TOP_OFFSET,
  sizes.COMPACT_TITLE_TOP_OFFSET,
];

/**
 * The container props style the outer view that is moved, while `className` and `style` go to the
 * text. `onLayout` reports the box around the text, not the outer view.
 */
interface TitleProps extends AnimatedTextProps {
  containerClassName?: string;
  containerStyle?: StyleProp<ViewStyle>;
  onLayout?: (event: LayoutChangeEvent) => void;
}

/**
 * By default a long title shrinks to no less than 16 / 22 of its current size, about 73%, and is
 * cut off after one line if that isn't enough.
 */
export function Title({
  containerClassName,
  containerStyle,
  className,
  style,
  adjustsFontSizeToFit = true,
  minimumFontScale = sizes.TITLE_MINIMUM_FONT_SCALE,
  numberOfLines = 1,
  onLayout,
  ...text
}: TitleProps) {
  const { scrollY, collapseDistance, titleHeight, fontScales } = useAnimatedDetailsLayout();
  const { width: windowWidth } = useWindowSize();
  // In a window of 390 the title narrows from 326 to 228 while it collapses. In a window of 280 it
  // stays at 228, because 280 - 64 = 216 is below the limit.
  const widths: HeaderStops = [
    Math.max(NARROWEST_TITLE, windowWidth - TITLE_MARGIN),
    Math.max(NARROWEST_TITLE, windowWidth - TITLE_MARGIN),
    NARROWEST_TITLE,
  ];
  const letters = useLetters(
    [sizes.TITLE_FONT_SIZE_EXPANDED, sizes.TITLE_FONT_SIZE_COLLAPSED],
    [sizes.TITLE_LINE_HEIGHT_EXPANDED, sizes.TITLE_LINE_HEIGHT_COLLAPSED],
  );
  const position = useAnimatedStyle(() => ({
    transform: [{ translateY: interpolateHeader(scrollY.get(), collapseDistance.get(), TITLE_TOP) }],
  }));
  const width = useAnimatedStyle(
    () => ({ width: interpolateHeader(scrollY.get(), collapseDistance.get(), widths) }),
    [widths],
  );
  // The height of one expanded line, 28 at a font scale of 1. A collapsed line measures about 20,
  // but 28 stays reserved, so the collapse distance holds still during the scroll.
  const leastHeight = sizes.TITLE_LINE_HEIGHT_EXPANDED * fontScales.expanded;

  return (
    <Animated.View
      className={cn("items-center", containerClassName)}
      style={[{ position: "absolute", left: 0, right: 0, top: 0 }, position, containerStyle]}
    >
      <Animated.View
        className="items-center"
        style={width}
        onLayout={(event) => {
          const { height } = event.nativeEvent.layout;
          // The text shrinks while the header collapses, but the height that is reserved for it must not.
          if (height > 0) titleHeight.set(Math.max(height, leastHeight));
          onLayout?.(event);
        }}
      >
        <AnimatedText
          variant="title2Normal"
          allowFontScaling={false}
          adjustsFontSizeToFit={adjustsFontSizeToFit}
          minimumFontScale={minimumFontScale}
          numberOfLines={numberOfLines}
          className={cn("w-full text-center font-normal text-neutral-stronger", className)}
          style={[letters, style]}
          {...text}
        />
      </Animated.View>
    </Animated.View>
  );
}

const CAPSULE_HEIGHT: HeaderStops = [
  sizes.SUBTITLE_HEIGHT_EXPANDED,
  sizes.SUBTITLE_HEIGHT_EXPANDED,
  sizes.SUBTITLE_HEIGHT_COLLAPSED,
];

function SubtitleRoot({ children, className, style }: PartProps) {
  const { scrollY, collapseDistance, titleHeight, subtitleHeight, fontScales } = useAnimatedDetailsLayout();
  // A height of 0 means that there is no subtitle. Without this reset, the header and the veil
  // would keep room for one that has been removed.
  useEffect(() => () => subtitleHeight.set(0), [subtitleHeight]);
  const position = useAnimatedStyle(() => {
    // Follows the title's measured height, so a title of two lines pushes the subtitle down. With
    // a height of 28, `below` is 40 and the subtitle rests at 226 + 40 = 266. Collapsed, it is at
    // a fixed 68.
    const below = titleHeight.get() + sizes.IDENTITY_VERTICAL_GAP;
    const stops: HeaderStops = [
      sizes.TITLE_OVERSCROLL_TOP_OFFSET + below,
      sizes.TITLE_TOP_OFFSET + below,
      sizes.COMPACT_SUBTITLE_TOP_OFFSET,
    ];
    return { transform: [{ translateY: interpolateHeader(scrollY.get(), collapseDistance.get(), stops) }] };
  });
  // A minimum rather than a fixed height, so that large letters can stretch the capsule.
  const capsule = useAnimatedStyle(() => ({
    minHeight: interpolateHeader(scrollY.get(), collapseDistance.get(), CAPSULE_HEIGHT),
  }));
  const leastHeight = sizes.SUBTITLE_HEIGHT_EXPANDED * fontScales.expanded;
  return (
    <Animated.View
      className="items-center px-20"
      style={[{ position: "absolute", left: 0, right: 0, top: 0 }, position]}
    >
      <Animated.View
        className={cn(
          "justify-center overflow-hidden rounded-full",
          sizes.IS_IOS ? "bg-transparent-fills-thick" : "bg-miscellaneous-sheet-background-base",
          className,
        )}
        style={[capsule, style]}
      >
        <GlassCapsuleBackground />
        <View
          className="min-w-12 flex-row items-center justify-center gap-2 px-2 py-1"
          onLayout={({ nativeEvent }) => {
            const { height } = nativeEvent.layout;
            // Ignores an empty row, as 0 stands for a missing subtitle, and keeps the expanded
            // height reserved when the letters shrink.
            if (height > 0) subtitleHeight.set(Math.max(height, leastHeight));
          }}
        >
          {children}
        </View>
      </Animated.View>
    </Animated.View>
  );
}

const SubtitleDot = ({ className, ...view }: ComponentProps<typeof View>) => (
  <View
    aria-hidden
    className={cn("size-1.5 rounded-full bg-success-stronger-default", className)}
    {...view}
  />
);

/**
 * Has to be rendered inside `AnimatedDetailsLayout.Root`, since its letters follow the shared
 * scroll offset.
 */
function SubtitleText({ className, style, variant = "body2Normal", ...text }: AnimatedTextProps) {
  const letters = useLetters(
    [sizes.SUBTITLE_FONT_SIZE_EXPANDED, sizes.SUBTITLE_FONT_SIZE_COLLAPSED],
    [sizes.SUBTITLE_LINE_HEIGHT_EXPANDED, sizes.SUBTITLE_LINE_HEIGHT_COLLAPSED],
  );
  return (
    <AnimatedText
      variant={variant}
      allowFontScaling={false}
      numberOfLines={1}
      className={cn("text-neutral-stronger", className)}
      style={[letters, style]}
      {...text}
    />
  );
}

/**
 * Lets callers write `Subtitle.Dot` and `Subtitle.Text` for the parts inside the capsule.
 */
export const Subtitle = Object.assign(SubtitleRoot, { Dot: SubtitleDot, Text: SubtitleText });
