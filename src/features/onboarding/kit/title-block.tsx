/*
 * Draws a step's title with an optional subtitle below it and reports the laid-out height of each
 * to the parent. The parent answers through `variant` and `subtitleState`, so the choice between a
 * large or compact title and a shown or dropped subtitle is made outside. String titles and
 * subtitles get the onboarding text sizes for the current font scale and window, while other nodes
 * are rendered as they come.
 */
import type { ReactNode, Ref } from "react";
import { type LayoutChangeEvent, View } from "react-native";
import Animated, { Easing, FadeOut, LinearTransition } from "react-native-reanimated";
import { Text } from "#/src/design-system/text";
import { useFontScale } from "#/src/platform/window";
import { useCompactLayout } from "./layout-metrics";
import { getOnboardingScreenSubtitleTextProps, getOnboardingScreenTitleTextProps } from "./typography";

/**
 * Exported so that neighbours can move at the same pace as the title when the layout shifts.
 */
export const SHELL_LAYOUT_TRANSITION = LinearTransition.duration(180).easing(Easing.out(Easing.cubic));
const EXIT = FadeOut.duration(120);

export type OnboardingTitleVariant = "default" | "compact";
/** "measuring": the subtitle is laid out to learn its height, but hidden from users and screen readers. */
type SubtitleState = "shown" | "measuring" | "dropped";

/**
 * `ref` reaches the inner header element, not the animated wrapper.
 */
interface TitleBlockProps {
  ref?: Ref<View>;
  title: ReactNode;
  variant: OnboardingTitleVariant;
  subtitle?: ReactNode;
  /**
   * Both "shown" and "measuring" mount the subtitle, so its height is reported in either state.
   * "dropped" unmounts it, and no further height arrives until the state changes again.
   */
  subtitleState: SubtitleState;
  onTitleHeight: (height: number) => void;
  onSubtitleHeight: (height: number) => void;
  /**
   * Goes on the block. While measuring, the subtitle gets an id made from it: "name-title" gives
   * "name-subtitle-pending-measure". The swap needs an id that ends in "title".
   */
  testID?: string;
}

/**
 * Rounds to whole units so that tiny layout differences don't reach the parent as new heights:
 * 73.6 and 74.2 both report 74.
 */
const heightOf = (report: (height: number) => void) => (event: LayoutChangeEvent) =>
  report(Math.round(event.nativeEvent.layout.height));

export function TitleBlock({
  ref,
  title,
  variant,
  subtitle,
  subtitleState,
  onTitleHeight,
  onSubtitleHeight,
  testID,
}: TitleBlockProps) {
  const fontScale = useFontScale();
  // A factor below 1 stands for a small window. It affects only the default variant here: a
  // compact title keeps its own line breaks.
  const { spacingFactor } = useCompactLayout();
  const compactTitle = variant === "compact";
  // Opacity 0 keeps the subtitle in the layout, which is what makes its height measurable. Touches
  // and screen readers have to be shut out separately, since a transparent view would still
  // receive them.
  const measuring = subtitleState === "measuring";

  return (
    <Animated.View exiting={EXIT} layout={SHELL_LAYOUT_TRANSITION}>
      <View testID={testID} className="px-6">
        {/* The subtitle is not part of this element: screen readers wouldn't find the links in it. */}
        <View
          ref={ref}
          accessible
          accessibilityRole="header"
          onLayout={heightOf(onTitleHeight)}
          className="web:outline-none"
        >
          {typeof title === "string" ? (
            <Text
              variant={compactTitle ? "title3Normal" : "ppmoriDisplayNormal"}
              {...getOnboardingScreenTitleTextProps({ compactTitle, fontScale, spacingFactor })}
              textBreakStrategy={!compactTitle && spacingFactor < 1 ? "balanced" : undefined}
              className={compactTitle ? "text-center text-neutral-strongest" : "text-neutral-strongest"}
            >
              {/* In small windows the lines break by themselves, and the title's own breaks would be too many. */}
              {spacingFactor < 1 && !compactTitle ? title.replaceAll("\n", " ") : title}
            </Text>
          ) : (
            title
          )}
        </View>
        {subtitle && subtitleState !== "dropped" ? (
          <View
            onLayout={heightOf(onSubtitleHeight)}
            className="pt-2"
            style={measuring ? { opacity: 0 } : undefined}
            pointerEvents={measuring ? "none" : undefined}
            aria-hidden={measuring}
            importantForAccessibility={measuring ? "no-hide-descendants" : undefined}
            testID={measuring && testID ? testID.replace(/title$/, "subtitle-pending-measure") : undefined}
          >
            {typeof subtitle === "string" ? (
              <Text
                variant="ppmoriBody2Normal"
                {...getOnboardingScreenSubtitleTextProps({ fontScale })}
                className="text-neutral-strong"
              >
                {subtitle}
              </Text>
            ) : (
              subtitle
            )}
          </View>
        ) : null}
      </View>
    </Animated.View>
  );
}
