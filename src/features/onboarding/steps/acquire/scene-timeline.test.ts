/*
 * Steps the timeline functions through the scene in frames of 16 ms, with clocks worked out from
 * the time, so that no animation has to run.
 */
import { expect, it } from "vitest";
import {
  BUBBLE_CYCLE_MS,
  type BubbleSlot,
  getBubbleAge,
  getBubbleConvergence,
  getBubbleLook,
  getConvergeAmount,
  SCENE_MS,
} from "./scene-timeline";

const FRAME_MS = 16;

const lookAt = (slot: BubbleSlot, time: number) => {
  const converged = getConvergeAmount(time / SCENE_MS);
  const age = getBubbleAge(slot, (time / BUBBLE_CYCLE_MS) % 1, converged);
  const { opacity, ...look } = getBubbleLook(age);
  // The same product as in `Bubble`, so the test judges the opacity that is drawn.
  return { ...look, opacity: opacity * (1 - getBubbleConvergence(slot, converged)) };
};

it.each<BubbleSlot>([
  { startAngle: 0, phase: 0 },
  { startAngle: 0, phase: 0.25 },
  { startAngle: 0, phase: 0.5 },
])("bubble $phase never jumps and is gone at the end", (slot) => {
  for (let time = FRAME_MS; time < SCENE_MS; time += FRAME_MS) {
    const [before, now] = [lookAt(slot, time - FRAME_MS), lookAt(slot, time)];
    // The steepest step is the first frame of appearing: 16 of 144 ms bring the opacity from 0 to
    // about 0.21.
    expect(Math.abs(now.opacity - before.opacity), `at ${time} ms`).toBeLessThan(0.25);
    if (before.opacity > 0 && now.opacity > 0) {
      expect(Math.abs(now.scale - before.scale), `at ${time} ms`).toBeLessThan(0.04);
    }
  }
  expect(lookAt(slot, SCENE_MS).opacity).toBe(0);
  expect(lookAt(slot, SCENE_MS + 1000).opacity).toBe(0);
});

it("shows a bubble of a later phase from the first frame, and lets it go with the others", () => {
  // The age at the start is 0.069, where the opacity is full; phase 0.75 alone would hide the
  // bubble.
  const slot = { startAngle: 178, phase: 0.75, firstLoopPhase: 0.069 };
  expect(lookAt(slot, 0).opacity).toBe(1);
  expect(lookAt(slot, SCENE_MS).opacity).toBe(0);
});
