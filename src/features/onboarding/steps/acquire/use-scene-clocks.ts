/*
 * Starts the scene's animations together and stops them together. One clock runs once through the
 * scene and is used only to derive the convergence, while the others repeat or, like the pulse,
 * wait for their moment.
 */
import { useEffect } from "react";
import {
  cancelAnimation,
  Easing,
  useDerivedValue,
  useSharedValue,
  withDelay,
  withRepeat,
  withSequence,
  withSpring,
  withTiming,
} from "react-native-reanimated";
import { BREATH_MS, BUBBLE_CYCLE_MS, getConvergeAmount, ORBIT_MS, PULSE, SCENE_MS } from "./scene-timeline";

/**
 * Linear, because the timeline reads the clocks as elapsed time, and the default easing would bend
 * it.
 */
const steadily = (duration: number) => ({ duration, easing: Easing.linear });

/** The values that animate the scene. With `isStill`, they stay at their start. */
export function useSceneClocks(isStill: boolean) {
  const sceneClock = useSharedValue(0);
  const bubbleClock = useSharedValue(0);
  const orbitRotation = useSharedValue(0);
  const iconBreath = useSharedValue(0);
  const logoPulse = useSharedValue(0);
  const convergeAmount = useDerivedValue(() => getConvergeAmount(sceneClock.get()));

  useEffect(() => {
    if (isStill) return;
    sceneClock.set(withTiming(1, steadily(SCENE_MS)));
    // The jump from 1 back to 0 isn't seen, since ages are taken modulo 1.
    bubbleClock.set(withRepeat(withTiming(1, steadily(BUBBLE_CYCLE_MS)), -1));
    orbitRotation.set(withRepeat(withTiming(360, steadily(ORBIT_MS)), -1));
    // Runs back and forth, so a whole breath takes 7200 ms.
    iconBreath.set(
      withRepeat(withTiming(1, { duration: BREATH_MS, easing: Easing.inOut(Easing.sin) }), -1, true),
    );
    // Begins 150 ms before the scene ends, rises to 0.5 and settles at 0.2. The damping of 19 is
    // about critical (2 × √90 ≈ 18.97), so the spring hardly bounces.
    logoPulse.set(
      withDelay(
        PULSE.startMs,
        withSequence(
          withTiming(PULSE.peak, { duration: PULSE.outMs, easing: Easing.out(Easing.cubic) }),
          withSpring(PULSE.hold, { mass: 1, stiffness: 90, damping: 19 }),
        ),
      ),
    );
    return () => {
      // `convergeAmount` follows `sceneClock` and needs no reset. Without the zeros, a restart
      // would begin from wherever the values stopped.
      for (const value of [sceneClock, bubbleClock, orbitRotation, iconBreath, logoPulse]) {
        cancelAnimation(value);
        value.set(0);
      }
    };
  }, [isStill, sceneClock, bubbleClock, orbitRotation, iconBreath, logoPulse]);

  return { bubbleClock, orbitRotation, iconBreath, logoPulse, convergeAmount };
}
