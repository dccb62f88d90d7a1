/*
 * Renders the icon, title and subtitle at the top of the picker and lets the caller animate them.
 * The title is there twice, once large and once small on a single line for the search, and the
 * styles passed in tell the two apart while they move. Layout handlers report the size of the
 * parts back to the caller. Nothing here holds state.
 */
import type { ComponentProps, ReactNode } from "react";
import { View } from "react-native";
import Animated, { type AnimatedStyle } from "react-native-reanimated";
import { cn } from "#/src/design-system/cn";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { AnimatedText } from "#/src/design-system/text";
import {
  BIG_TITLE_TOP_MARGIN,
  CALL_FORWARDING_TEXT_MAX_FONT_SIZE,
  SMALL_TITLE_TOP_MARGIN,
  SUBTITLE_TOP_MARGIN,
} from "./constants";

type OnLayout = ComponentProps<typeof View>["onLayout"];

/** The tile above the title. */
export const CallForwardingHeaderIcon = ({ name, testID }: { name: MavuIconName; testID: string }) => (
  <View
    testID={testID}
    className="size-[70px] items-center justify-center rounded-[18px] bg-secondary-strongest-enabled"
  >
    <MavuIcon name={name} size={45} allowFontScaling={false} className="text-icon-onsecondary-strong" />
  </View>
);

interface HeaderText {
  children: string;
  className?: string;
}

interface CallForwardingLayoutHeaderProps {
  /**
   * Without children, or with null, the phone tile fills the slot; className applies to the 70 by
   * 70 slot in both cases.
   */
  icon?: { children?: ReactNode; className?: string };
  title: HeaderText;
  subtitle: HeaderText;
  /** On one line, while the search has the focus. */
  focusedTitle: string;
  /**
   * The text styles come after the margin in their style arrays, so an animated marginTop would
   * replace the constant that geometry.ts counts with.
   */
  iconStyle?: AnimatedStyle;
  bigTitleStyle?: AnimatedStyle;
  smallTitleStyle?: AnimatedStyle;
  subtitleStyle?: AnimatedStyle;
  /**
   * The handlers sit on the elements themselves, so a reported height leaves out the top margin;
   * geometry.ts adds the margins separately.
   */
  onIconLayout?: OnLayout;
  onBigTitleLayout?: OnLayout;
  onSmallTitleLayout?: OnLayout;
  onSubtitleLayout?: OnLayout;
}

/**
 * Whatever isn't named here travels on as motion: the four styles and the four handlers. Only the
 * big title is exposed as a heading; the small one is hidden from screen readers, which would
 * otherwise read the title twice.
 */
export const CallForwardingLayoutHeader = ({
  icon,
  title,
  subtitle,
  focusedTitle,
  ...motion
}: CallForwardingLayoutHeaderProps) => (
  <View className="items-center">
    <Animated.View
      testID="call-forwarding-layout-icon-slot"
      onLayout={motion.onIconLayout}
      className={cn("size-[70px] items-center justify-center overflow-hidden", icon?.className)}
      style={motion.iconStyle}
    >
      {icon?.children ?? (
        <CallForwardingHeaderIcon name="phone-filled" testID="call-forwarding-layout-icon-default" />
      )}
    </Animated.View>
    <View className="w-full items-center">
      <AnimatedText
        variant="ppmoriTitleNormal"
        accessibilityRole="header"
        maxFontSize={CALL_FORWARDING_TEXT_MAX_FONT_SIZE.title}
        onLayout={motion.onBigTitleLayout}
        className={cn("w-full text-center text-neutral-strongest", title.className)}
        style={[{ marginTop: BIG_TITLE_TOP_MARGIN }, motion.bigTitleStyle]}
      >
        {title.children}
      </AnimatedText>
      <AnimatedText
        variant="ppmoriTitle2High"
        aria-hidden
        importantForAccessibility="no"
        numberOfLines={1}
        adjustsFontSizeToFit
        maxFontSize={CALL_FORWARDING_TEXT_MAX_FONT_SIZE.focusedTitle}
        onLayout={motion.onSmallTitleLayout}
        className="w-full text-center text-neutral-strongest"
        style={[{ marginTop: SMALL_TITLE_TOP_MARGIN }, motion.smallTitleStyle]}
      >
        {focusedTitle}
      </AnimatedText>
    </View>
    <AnimatedText
      variant="body1Normal"
      maxFontSize={CALL_FORWARDING_TEXT_MAX_FONT_SIZE.subtitle}
      onLayout={motion.onSubtitleLayout}
      className={cn("max-w-[340px] text-center text-neutral-stronger", subtitle.className)}
      style={[{ marginTop: SUBTITLE_TOP_MARGIN }, motion.subtitleStyle]}
    >
      {subtitle.children}
    </AnimatedText>
  </View>
);
