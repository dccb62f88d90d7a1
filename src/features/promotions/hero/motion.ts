import {
  Easing,
  type EasingFunctionFactory,
  withDelay,
  withSequence,
  withTiming,
} from "react-native-reanimated";

export type Phase = "idle" | "celebrating" | "settled";

const SETTLE = Easing.bezier(0.22, 1, 0.36, 1);
const TRAVEL = Easing.bezier(0.55, 0, 0.45, 1);

type Step = readonly [to: number, ms: number, curve?: EasingFunctionFactory];

interface Move {
  after?: number;
  steps: readonly Step[];
}

const move = (...steps: Step[]): Move => ({ steps });

/** Where each value stands at the start, and how it gets to its place in each phase. */
export const MOTION = {
  rowOpacity: {
    start: 1,
    idle: move([1, 320, SETTLE]),
    celebrating: move([0, 700, TRAVEL]),
    settled: move([0, 160]),
  },
  quendoX: {
    start: 0,
    idle: move([0, 320, SETTLE]),
    celebrating: move([80, 700, TRAVEL]),
    settled: move([80, 160, SETTLE]),
  },
  mavuX: {
    start: 0,
    idle: move([0, 320, SETTLE]),
    celebrating: move([-80, 700, TRAVEL]),
    settled: move([-80, 160, SETTLE]),
  },
  rowScale: {
    start: 1,
    idle: move([1, 320, SETTLE]),
    celebrating: move([0.55, 700, TRAVEL]),
    settled: move([0.55, 160, SETTLE]),
  },
  arrowOpacity: {
    start: 1,
    idle: move([1, 320, SETTLE]),
    celebrating: move([0, 250]),
    settled: move([0, 160]),
  },
  centeredMavuOpacity: {
    start: 0,
    idle: move([0, 180]),
    celebrating: { after: 480, steps: [[1, 200]] },
    settled: move([1, 160]),
  },
  centeredMavuScale: {
    start: 0.3,
    idle: move([0.3, 180, SETTLE]),
    celebrating: {
      after: 480,
      steps: [
        [0.6, 120, SETTLE],
        [1.28, 430, SETTLE],
        [0.93, 170, SETTLE],
        [1.05, 140, SETTLE],
        [1, 140, SETTLE],
      ],
    },
    settled: move([1, 160, SETTLE]),
  },
  confettiOpacity: {
    start: 0,
    idle: move([0, 120]),
    celebrating: {
      after: 900,
      steps: [
        [1, 120],
        [1, 1200],
        [0, 240],
      ],
    },
    settled: move([0, 160]),
  },
} as const satisfies Record<string, { start: number } & Record<Phase, Move>>;

export function run({ after = 0, steps }: Move): number {
  const [first = 0, ...rest] = steps.map(([to, duration, easing]) =>
    withTiming(to, easing ? { duration, easing } : { duration }),
  );
  return withDelay(after, rest.length > 0 ? withSequence(first, ...rest) : first);
}

export const endOf = ({ steps }: Move): number => steps.at(-1)?.[0] ?? 0;
