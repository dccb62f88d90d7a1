/*
 * Draws the waving hand with its sparkles, and the message icon, for the invitation to friends. A
 * single progress value from 0 to 1 turns the hand, while each sparkle runs its own fading
 * animation. Both start when the icon is presented and stop when it no longer is. With reduced
 * motion nothing is animated, and the hand stands upright among fully visible sparkles.
 */
import { useEffect } from "react";
import { View } from "react-native";
import Animated, {
  cancelAnimation,
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withTiming,
} from "react-native-reanimated";
import { MavuIcon, type MavuIconName } from "#/src/design-system/icon";
import { useReducedMotion } from "#/src/platform/window";

const WAVE_ANIMATION_CYCLES = 3;
const WAVE_ANIMATION_MAX_DEGREES = 15;
/**
 * The time of the whole wave, so each of the three cycles takes 800 ms.
 */
const WAVE_ANIMATION_MS = 2400;

/** The hand's wrist, about which it turns, as fractions of its width and height. */
const PIVOT = { x: 0.62, y: 0.84 };
/**
 * The glyph fills only this part of its square box and is centred in it: in a box of 40 it
 * measures 27.2.
 */
const GLYPH_SCALE = 0.68;

interface Sparkle {
  icon: MavuIconName;
  color: string;
  left: number;
  top: number;
  side: number;
  /**
   * The wait before the first fade. The values differ so that the sparkles don't twinkle in step.
   */
  delayMs: number;
  /**
   * The time of one fade, in or out. The big star needs 100 + 3 × 2 × 600 + 600 = 4300 ms in all,
   * longer than the hand waves.
   */
  stepMs: number;
}

/** The size of the drawing to which the places of the sparkles refer. */
const DESIGN_SIZE = 40;
const SPARKLES: readonly Sparkle[] = [
  { icon: "referral-star-big", color: "#FFD3A1", left: 32, top: 8, side: 15, delayMs: 100, stepMs: 600 },
  { icon: "referral-star-medium", color: "#FFAF53", left: 24, top: -2, side: 9, delayMs: 500, stepMs: 400 },
  { icon: "referral-star-small", color: "#FFD3A1", left: 2, top: 27, side: 6, delayMs: 300, stepMs: 700 },
];

const ContactsReferralWaveHand = ({ size = 30 }: { size?: number }) => (
  <View className="items-center justify-center" style={{ width: size, height: size }}>
    <MavuIcon
      name="referral-wave-hand"
      size={size * GLYPH_SCALE}
      allowFontScaling={false}
      className="text-icon-secondary-strong"
    />
  </View>
);

function AnimatedContactsReferralWaveSparkle({
  config,
  isMoving,
  size,
}: {
  config: Sparkle;
  isMoving: boolean;
  size: number;
}) {
  const { icon, color, left, top, side, delayMs, stepMs } = config;
  // Starts visible, which is also the state that remains if no animation runs.
  const opacity = useSharedValue(1);
  useEffect(() => {
    if (!isMoving) return;
    const fade = { duration: stepMs, easing: Easing.inOut(Easing.ease) };
    // Each round ends at 0, where the next one begins, so the repetition shows no jump.
    const twinkle = withRepeat(withSequence(withTiming(1, fade), withTiming(0, fade)), 3);
    // Hides the sparkle during its delay; without this it would be visible, then fade in from 1 to
    // 1.
    opacity.set(0);
    opacity.set(withDelay(delayMs, withSequence(twinkle, withTiming(1, fade))));
    return () => {
      // Cancelling leaves the opacity wherever it was, so it is set back to visible.
      cancelAnimation(opacity);
      opacity.set(1);
    };
  }, [isMoving, delayMs, stepMs, opacity]);
  const style = useAnimatedStyle(() => ({ opacity: opacity.get() }));
  // At a size of 30 the scale is 0.75, and the big star moves from left 32 to 24 and shrinks from
  // 15 to 11.25.
  const scale = size / DESIGN_SIZE;
  return (
    <Animated.View style={[{ position: "absolute", left: left * scale, top: top * scale }, style]}>
      <MavuIcon name={icon} size={side * scale} color={color} allowFontScaling={false} />
    </Animated.View>
  );
}

/** Waves three times as it appears, and ends upright. */
export function AnimatedContactsReferralWaveIcon({
  isPresented = true,
  size = 30,
}: {
  isPresented?: boolean;
  size?: number;
}) {
  const isReduced = useReducedMotion();
  const isMoving = isPresented && !isReduced;
  const progress = useSharedValue(0);
  useEffect(() => {
    if (!isMoving) return;
    progress.set(0);
    progress.set(withTiming(1, { duration: WAVE_ANIMATION_MS, easing: Easing.linear }));
    return () => {
      cancelAnimation(progress);
      progress.set(0);
    };
  }, [isMoving, progress]);
  const wave = useAnimatedStyle(() => {
    const turn = progress.get() * Math.PI;
    // The first sine makes the three swings, and the second lets them grow and fade, so the angle
    // is 0 at both ends. At a progress of 1/12 the hand is at about 3.9 degrees, at 5/12 at about
    // 14.5.
    const degrees = Math.sin(turn * 2 * WAVE_ANIMATION_CYCLES) * Math.sin(turn) * WAVE_ANIMATION_MAX_DEGREES;
    return { transform: [{ rotate: `${degrees}deg` }] };
  });
  // A view turns about its centre, so the hand lies in a box twice its size that is centred on the
  // wrist. At a size of 40 the wrist is at (24.8, 33.6), the box starts at (-15.2, -6.4), and the
  // inner offset of (15.2, 6.4) puts the hand back at (0, 0).
  const [pivotX, pivotY] = [PIVOT.x * size, PIVOT.y * size];
  return (
    <View
      aria-hidden
      importantForAccessibility="no-hide-descendants"
      style={{ width: size, height: (size * 26) / 25 }}
    >
      <Animated.View
        style={[
          {
            position: "absolute",
            left: pivotX - size,
            top: pivotY - size,
            width: 2 * size,
            height: 2 * size,
          },
          wave,
        ]}
      >
        <View style={{ position: "absolute", left: size - pivotX, top: size - pivotY }}>
          <ContactsReferralWaveHand size={size} />
        </View>
      </Animated.View>
      {SPARKLES.map((sparkle) => (
        <AnimatedContactsReferralWaveSparkle
          key={sparkle.icon}
          config={sparkle}
          isMoving={isMoving}
          size={size}
        />
      ))}
    </View>
  );
}

export const ContactsReferralIMessageIcon = ({
  size = 24,
  tintColor,
}: {
  size?: number;
  tintColor?: string;
}) => <MavuIcon name="referral-imessage" size={size} color={tintColor} allowFontScaling={false} />;
