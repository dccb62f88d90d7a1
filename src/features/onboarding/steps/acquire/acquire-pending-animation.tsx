/*
 * Fills the wait for a number with a title and a scene around the app's icon. One set of clocks
 * drives both the bubbles and the icon, which keeps them in step, and the measured size sets how
 * far out the bubbles may go. With reduced motion, only the title, the spotlight and a still icon
 * remain.
 */
import { useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { type LayoutChangeEvent, View } from "react-native";
import Animated, { useAnimatedStyle } from "react-native-reanimated";
import Svg, { RadialGradient, Rect, Stop } from "react-native-svg";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { useReducedMotion } from "#/src/platform/window";
import { Bubble, type BubbleProps } from "./bubble";
import { MavuAppIcon } from "./mavu-app-icon";
import { BUBBLE_WIDTH, MAX_ORBIT_RADIUS } from "./scene-timeline";
import { useSceneClocks } from "./use-scene-clocks";

interface Size {
  width: number;
  height: number;
}

const MIN_RADIUS = 60;
/**
 * Used until the first layout has been measured.
 */
const UNMEASURED_RADIUS = 200;
/** The largest distance from the middle to the upper edge of a bubble. */
const ORBIT_REACH = MAX_ORBIT_RADIUS + 40;

/** An animation in which message bubbles circle the app's icon and then disappear into it. */
export function AcquirePendingAnimation() {
  const { t } = useLingui();
  const [size, setSize] = useState<Size>();
  const isStill = useReducedMotion();
  // The breath and the pulse move only the icon; the remaining clocks are handed to each bubble.
  const { iconBreath, logoPulse, ...clocks } = useSceneClocks(isStill);
  // Half of the width left beside one bubble: centred at this distance from the middle, a bubble
  // just touches the side. A view too narrow for that gets 60.
  const maxRadius = size ? Math.max(MIN_RADIUS, (size.width - BUBBLE_WIDTH) / 2) : UNMEASURED_RADIUS;

  const handleLayout = ({ nativeEvent: { layout } }: LayoutChangeEvent) => {
    const { width, height } = layout;
    // Returning the held object for an unchanged size lets React skip the render.
    setSize((held) => (held?.width === width && held.height === height ? held : { width, height }));
  };

  const iconStyle = useAnimatedStyle(() => {
    // The icon grows by up to 4% with each breath, and the breath fades out as the bubbles
    // converge. At full breath and half convergence the scale is 1.02, which the pulse then
    // multiplies.
    const breath = iconBreath.get() * 0.04 * (1 - clocks.convergeAmount.get());
    return { transform: [{ scale: (1 + breath) * (1 + logoPulse.get()) }] };
  });

  // The angles are about a quarter turn apart and the phases a quarter of a loop, so the bubbles
  // are spread in place and time. `startAngle` is also the React key, so no two slots may share
  // one.
  const slots: BubbleProps["slot"][] = [
    { startAngle: 268, phase: 0, text: t`Hi mom, just calling to check in` },
    { startAngle: 2, phase: 0.5, text: t`Appointment confirmed for 3pm` },
    { startAngle: 92, phase: 0.25, text: t`Running late, be there in 20` },
    { startAngle: 178, phase: 0.75, firstLoopPhase: 0.069, text: t`Just heard the good news!` },
  ];
  return (
    <View
      onLayout={handleLayout}
      className="pointer-events-none flex-1 items-center justify-center overflow-hidden"
    >
      {size && <Spotlight size={size} />}
      <LoadingTitle />
      {isStill ? (
        <MavuAppIcon />
      ) : (
        <>
          {slots.map((slot) => (
            <Bubble key={slot.startAngle} slot={slot} maxRadius={maxRadius} {...clocks} />
          ))}
          <Animated.View style={iconStyle}>
            <MavuAppIcon />
          </Animated.View>
        </>
      )}
    </View>
  );
}

/**
 * The gradient is given in the pixels of the drawing, so it needs the measured size. For 400 by
 * 800 its centre is at 200, 400 and its radius is 340; the opacity drops from 0.28 to 0.1 within
 * the first 119 px and reaches 0 at the rim.
 */
function Spotlight({ size: { width, height } }: { size: Size }) {
  const color = useTheme().tokens.colors.background.secondary.strong.enabled;
  return (
    <View className="absolute inset-0">
      <Svg width={width} height={height}>
        <RadialGradient
          id="spotlight"
          gradientUnits="userSpaceOnUse"
          cx={width / 2}
          cy={height / 2}
          r={0.85 * Math.min(width, height)}
        >
          <Stop offset={0} stopColor={color} stopOpacity={0.28} />
          <Stop offset={0.35} stopColor={color} stopOpacity={0.1} />
          <Stop offset={1} stopColor={color} stopOpacity={0} />
        </RadialGradient>
        <Rect width={width} height={height} fill="url(#spotlight)" />
      </Svg>
    </View>
  );
}

/** 210 px below the top, or less if it would otherwise overlap the bubbles. */
function LoadingTitle() {
  const { t } = useLingui();
  // The ref belongs on the outer view, which is the `accessible` element; it groups the text into
  // a single heading.
  const title = useAccessibilityAutoFocus();
  return (
    <View className="absolute inset-x-0 top-0 bottom-1/2" style={{ paddingBottom: ORBIT_REACH }}>
      <View className="h-[210px] shrink" />
      <View
        ref={title}
        accessible
        accessibilityRole="header"
        accessibilityLiveRegion="polite"
        className="px-6"
        testID="onboarding.acquire-pending.animation.title"
      >
        <Text
          variant="ppmoriHeading2Normal"
          className="text-center text-neutral-strong"
          testID="onboarding.acquire-pending.animation.title.text"
        >
          {t`Setting up your experience`}
        </Text>
      </View>
    </View>
  );
}
