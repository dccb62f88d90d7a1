import { useLingui } from "@lingui/react/macro";
import { useEffect, useRef, useState } from "react";
import { StyleSheet, View } from "react-native";
import Animated, { type SharedValue, useAnimatedStyle, useSharedValue } from "react-native-reanimated";
import { MavuIcon } from "#/src/design-system/icon";
import { VectorPlayer, type VectorPlayerHandle } from "#/src/platform/vector-player";
import { useReducedMotion } from "#/src/platform/window";
import { MavuAppIcon, QuendoAppIcon } from "./app-icons";
import { confetti } from "./confetti";
import { endOf, MOTION, type Phase, run } from "./motion";

const FIRST_START_MS = 500;
const PERIOD_MS = 3120;
const CELEBRATION_MS = 2800;
const REST_MS = 200;
const CONFETTI_START_MS = 900;

const CONFETTI_SIDE = 560;
const HERO = { width: 240, height: 110 };

/** The icons meet twice, then rest as one. */
function useTimeline(isRunning: boolean) {
  const [phase, setPhase] = useState<Phase>("idle");
  const [celebrations, setCelebrations] = useState(0);
  useEffect(() => {
    if (!isRunning) return;
    const celebrate = () => {
      setCelebrations((count) => count + 1);
      setPhase("celebrating");
    };
    const second = FIRST_START_MS + PERIOD_MS;
    const timers = [
      setTimeout(celebrate, FIRST_START_MS),
      setTimeout(() => setPhase("idle"), FIRST_START_MS + CELEBRATION_MS),
      setTimeout(celebrate, second),
      setTimeout(() => setPhase("settled"), second + CELEBRATION_MS + REST_MS),
    ];
    return () => timers.forEach(clearTimeout);
  }, [isRunning]);
  return { phase, celebrations };
}

/** A value that moves to where the phase wants it. */
function useMotion(name: keyof typeof MOTION, phase: Phase, isStill: boolean): SharedValue<number> {
  const motion = MOTION[name];
  const value = useSharedValue<number>(isStill ? endOf(motion.settled) : motion.start);
  useEffect(() => {
    value.set(isStill ? endOf(motion.settled) : run(motion[phase]));
  }, [value, motion, phase, isStill]);
  return value;
}

function Confetti() {
  const player = useRef<VectorPlayerHandle>(null);
  useEffect(() => {
    player.current?.reset();
    const timer = setTimeout(() => player.current?.play(), CONFETTI_START_MS);
    return () => clearTimeout(timer);
  }, []);
  return (
    <VectorPlayer
      ref={player}
      source={confetti}
      autoPlay={false}
      loop={false}
      resizeMode="cover"
      style={{ flex: 1 }}
    />
  );
}

interface AppIconTransitionHeroProps {
  autoplay?: boolean;
  testID?: string;
}

/** The app's former icon turns into the present one. */
export function AppIconTransitionHero({
  autoplay = true,
  testID = "rebrand-promotion.app-icon-transition-hero",
}: AppIconTransitionHeroProps) {
  const { t } = useLingui();
  const isStill = useReducedMotion();
  const { phase, celebrations } = useTimeline(autoplay && !isStill);
  const rowOpacity = useMotion("rowOpacity", phase, isStill);
  const quendoX = useMotion("quendoX", phase, isStill);
  const mavuX = useMotion("mavuX", phase, isStill);
  const rowScale = useMotion("rowScale", phase, isStill);
  const arrowOpacity = useMotion("arrowOpacity", phase, isStill);
  const centeredOpacity = useMotion("centeredMavuOpacity", phase, isStill);
  const centeredScale = useMotion("centeredMavuScale", phase, isStill);
  const confettiOpacity = useMotion("confettiOpacity", phase, isStill);

  const quendoStyle = useAnimatedStyle(() => ({
    opacity: rowOpacity.get(),
    transform: [{ translateX: quendoX.get() }, { scale: rowScale.get() }],
  }));
  const mavuStyle = useAnimatedStyle(() => ({
    opacity: rowOpacity.get(),
    transform: [{ translateX: mavuX.get() }, { scale: rowScale.get() }],
  }));
  const arrowStyle = useAnimatedStyle(() => ({ opacity: arrowOpacity.get() }));
  const centeredStyle = useAnimatedStyle(() => ({
    opacity: centeredOpacity.get(),
    transform: [{ scale: centeredScale.get() }],
  }));
  const confettiStyle = useAnimatedStyle(() => ({ opacity: confettiOpacity.get() }));

  return (
    <View
      accessible
      role="img"
      accessibilityLabel={t`Quendo app icon changing to Mavu app icon`}
      accessibilityHint={t`Shows the old Quendo icon transforming into the new Mavu icon`}
      className="items-center justify-center"
      style={HERO}
      testID={testID}
    >
      <View className="flex-row items-center gap-6">
        <Animated.View style={quendoStyle}>
          <QuendoAppIcon />
        </Animated.View>
        <Animated.View className="size-8 items-center justify-center" style={arrowStyle}>
          <View style={{ transform: [{ rotate: "180deg" }] }}>
            <MavuIcon name="arrow-left" size={20} className="text-icon-neutral-stronger" />
          </View>
        </Animated.View>
        <Animated.View style={mavuStyle}>
          <MavuAppIcon />
        </Animated.View>
      </View>
      <View className="pointer-events-none items-center justify-center" style={StyleSheet.absoluteFill}>
        <Animated.View style={centeredStyle}>
          <MavuAppIcon />
        </Animated.View>
      </View>
      {celebrations > 0 && !isStill ? (
        <Animated.View
          className="pointer-events-none absolute"
          style={[
            {
              left: (HERO.width - CONFETTI_SIDE) / 2,
              top: (HERO.height - CONFETTI_SIDE) / 2,
              width: CONFETTI_SIDE,
              height: CONFETTI_SIDE,
            },
            confettiStyle,
          ]}
        >
          <Confetti key={celebrations} />
        </Animated.View>
      ) : null}
    </View>
  );
}
