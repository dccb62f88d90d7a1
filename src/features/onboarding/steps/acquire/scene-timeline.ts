/** The scene in numbers: times in ms, angles in degrees, lengths in px. Everything here runs for each frame. */
export const SCENE_MS = 5900;
export const BUBBLE_CYCLE_MS = 7200;
export const ORBIT_MS = 12_000;
export const BREATH_MS = 3600;
export const PULSE = { startMs: 5750, peak: 0.5, outMs: 320, hold: 0.2 };
export const BUBBLE_WIDTH = 130;
export const MAX_ORBIT_RADIUS = 120;

/** The point of the scene, from 0 to 1, at which the bubbles begin to move into the middle. */
const ORBIT_END = 4100 / SCENE_MS;
const CONVERGE_STAGGER = 0.4;
const EXIT_BLUR_PEAK = 100;
const EXIT_TEXT_BLUR_PEAK = 5;

export interface BubbleSlot {
  /** 0 points right, and angles grow clockwise. */
  startAngle: number;
  /** Where in its life the bubble is when the clock starts, from 0 to 1. */
  phase: number;
  /** Replaces `phase` until the bubbles move into the middle, so that the bubble is visible from the first frame. */
  firstLoopPhase?: number;
}

export function getConvergeAmount(sceneClock: number): number {
  "worklet";
  const progress = Math.max(0, (sceneClock - ORBIT_END) / (1 - ORBIT_END));
  return Math.min(1, progress ** 3);
}

/** How far the bubble has moved into the middle, from 0 to 1. Each one starts a little after the one before. */
export function getBubbleConvergence({ phase }: BubbleSlot, convergeAmount: number): number {
  "worklet";
  const own = (convergeAmount - phase * CONVERGE_STAGGER) / (1 - CONVERGE_STAGGER);
  return Math.min(1, Math.max(0, own));
}

/** From 0, when the bubble appears, to 1, when it appears again. */
export function getBubbleAge(slot: BubbleSlot, bubbleClock: number, convergeAmount: number): number {
  "worklet";
  const { phase, firstLoopPhase = phase } = slot;
  return (bubbleClock + phase + (firstLoopPhase - phase) * (1 - convergeAmount)) % 1;
}

interface BubbleLook {
  opacity: number;
  scale: number;
  textOpacity: number;
  textShadowRadius: number;
  blurIntensity: number;
}

/** The look of a bubble, which appears, stays for a while, and fades out with a blur. */
export function getBubbleLook(age: number): BubbleLook {
  "worklet";
  if (age < 0.02) {
    const shown = 1 - (1 - age / 0.02) ** 2;
    return {
      opacity: shown,
      scale: 0.88 + 0.15 * shown,
      textOpacity: shown,
      textShadowRadius: 0,
      blurIntensity: 18,
    };
  }
  if (age < 0.25) return { opacity: 1, scale: 1.03, textOpacity: 1, textShadowRadius: 0, blurIntensity: 18 };
  if (age < 0.5) {
    const faded = (age - 0.25) / 0.25;
    return {
      opacity: 1 - 0.25 * faded,
      scale: 1.03 - 0.05 * faded,
      textOpacity: 1 - 0.5 * faded,
      textShadowRadius: 0.4 * faded * EXIT_TEXT_BLUR_PEAK,
      blurIntensity: 18 + 32 * faded,
    };
  }
  if (age < 0.75) {
    const faded = (age - 0.5) / 0.25;
    return {
      opacity: 0.75 - 0.75 * faded,
      scale: 0.98 - 0.12 * faded,
      textOpacity: Math.max(0, 0.5 - faded),
      textShadowRadius: (0.4 + 0.6 * faded) * EXIT_TEXT_BLUR_PEAK,
      blurIntensity: 50 + faded * (EXIT_BLUR_PEAK - 50),
    };
  }
  return { opacity: 0, scale: 0.88, textOpacity: 0, textShadowRadius: 0, blurIntensity: EXIT_BLUR_PEAK };
}
