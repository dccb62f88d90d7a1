/*
 * Draws one message bubble from shared values alone, so its motion needs no React render for each
 * frame. The bubble clock and the amount of convergence give an age, the age gives a look, and the
 * frame, the blur and the text all read that one look. The orbit's rotation sets the direction
 * from the middle, while convergence shortens the distance and fades the bubble at the same rate.
 */
import { BlurView } from "expo-blur";
import { StyleSheet, View } from "react-native";
import Animated, {
  type SharedValue,
  useAnimatedProps,
  useAnimatedStyle,
  useDerivedValue,
} from "react-native-reanimated";
import { useTheme } from "#/src/design-system/theme";
import {
  BUBBLE_WIDTH,
  type BubbleSlot,
  getBubbleAge,
  getBubbleConvergence,
  getBubbleLook,
  MAX_ORBIT_RADIUS,
} from "./scene-timeline";

/**
 * Created once at module level, since a component made during a render would be a new type each
 * time and remount the blur.
 */
const AnimatedBlurView = Animated.createAnimatedComponent(BlurView);

export interface BubbleProps {
  slot: BubbleSlot & { text: string };
  bubbleClock: SharedValue<number>;
  orbitRotation: SharedValue<number>;
  convergeAmount: SharedValue<number>;
  maxRadius: number;
}

/** A message bubble that circles the app's icon and then disappears into it. */
export function Bubble({ slot, bubbleClock, orbitRotation, convergeAmount, maxRadius }: BubbleProps) {
  const { colors, radius } = useTheme().tokens;
  // A `maxRadius` of 100 gives an orbit of 100 px, and one of 200 is held to 120.
  const orbitRadius = Math.min(MAX_ORBIT_RADIUS, maxRadius);
  const look = useDerivedValue(() =>
    getBubbleLook(getBubbleAge(slot, bubbleClock.get(), convergeAmount.get())),
  );

  const frameStyle = useAnimatedStyle(() => {
    // 1 on the orbit and 0 in the middle. With phase 0.25 and a `convergeAmount` of 0.4, the
    // convergence is (0.4 - 0.1) / 0.6 = 0.5, so half the way is left.
    const distanceLeft = 1 - getBubbleConvergence(slot, convergeAmount.get());
    // The screen's y axis points down, so a growing angle turns clockwise, and 90 lies straight
    // below the middle.
    const angle = ((slot.startAngle + orbitRotation.get()) * Math.PI) / 180;
    const { opacity, scale } = look.get();
    // The moves come before the scale, so that the scale changes the bubble's size but not its
    // distance from the middle.
    return {
      opacity: opacity * distanceLeft,
      transform: [
        { translateX: Math.cos(angle) * orbitRadius * distanceLeft },
        { translateY: Math.sin(angle) * orbitRadius * distanceLeft },
        { scale },
      ],
    };
  });
  // The intensity is a prop of the blur view and not a style, so it can't be part of the animated
  // styles.
  const blurProps = useAnimatedProps(() => ({ intensity: look.get().blurIntensity }));
  const textStyle = useAnimatedStyle(() => {
    const { textOpacity, textShadowRadius } = look.get();
    return { opacity: textOpacity, textShadowRadius };
  });

  // The bottom left corner is left out and stays square. The frame, the blur and the border share
  // these values, so that their edges coincide.
  const corners = {
    borderTopLeftRadius: radius.xl,
    borderTopRightRadius: radius.xl,
    borderBottomRightRadius: radius.xl,
    borderCurve: "continuous",
  } as const;
  return (
    <Animated.View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={[styles.frame, corners, frameStyle]}
    >
      <AnimatedBlurView
        tint="systemUltraThinMaterialLight"
        animatedProps={blurProps}
        style={[styles.content, corners]}
        testID="onboarding.acquire-pending.animation.bubble.content"
      >
        <View style={[StyleSheet.absoluteFill, styles.veil]} />
        <Animated.Text
          allowFontScaling={false}
          numberOfLines={3}
          style={[styles.text, { color: colors.text.neutral.strong }, textStyle]}
        >
          {slot.text}
        </Animated.Text>
      </AnimatedBlurView>
      <View style={[StyleSheet.absoluteFill, styles.border, corners]} />
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  frame: {
    position: "absolute",
    width: BUBBLE_WIDTH,
    pointerEvents: "none",
    boxShadow: "0 8px 10px rgba(79, 75, 75, 0.05)",
  },
  content: { padding: 8, overflow: "hidden" },
  veil: { backgroundColor: "rgba(255, 255, 255, 0.28)" },
  text: {
    fontFamily: "PPMori-Regular",
    fontSize: 13,
    lineHeight: 16,
    letterSpacing: -0.24,
    textAlign: "left",
    textShadowColor: "rgba(83, 79, 76, 0.55)",
    textShadowOffset: { width: 0, height: 0 },
  },
  border: { borderWidth: 1, borderColor: "rgba(255, 255, 255, 0.70)" },
});
