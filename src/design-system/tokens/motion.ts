import { Easing } from "react-native-reanimated";

type EasingFunction = (progress: number) => number;

export interface MotionTokens {
  duration: Record<"fast" | "normal" | "slow", number>;
  spring: Record<"snappy" | "gentle", { damping: number; stiffness: number }>;
  easing: Record<"enter" | "exit" | "standard" | "layout", EasingFunction>;
}

const defaultMotionValues = {
  duration: { fast: 150, normal: 300, slow: 500 },
  spring: { snappy: { damping: 20, stiffness: 150 }, gentle: { damping: 15, stiffness: 100 } },
} satisfies Omit<MotionTokens, "easing">;

const linear: EasingFunction = (progress) => {
  "worklet";
  return progress;
};

export const fallbackMotion: MotionTokens = {
  ...defaultMotionValues,
  easing: { enter: linear, exit: linear, standard: linear, layout: linear },
};

const loadDefaultMotion = (): MotionTokens => ({
  ...defaultMotionValues,
  easing: {
    enter: Easing.bezierFn(0.075, 0.82, 0.165, 1),
    exit: Easing.bezierFn(0.645, 0.045, 0.355, 1),
    standard: Easing.inOut(Easing.cubic),
    layout: Easing.inOut(Easing.circle),
  },
});

let loaded: MotionTokens | undefined;

/** Loaded once in the life of the process; linear easings serve where the animation library can't. */
export function getDefaultMotion(load = loadDefaultMotion): MotionTokens {
  if (!loaded) {
    try {
      loaded = load();
    } catch {
      loaded = fallbackMotion;
    }
  }
  return loaded;
}
