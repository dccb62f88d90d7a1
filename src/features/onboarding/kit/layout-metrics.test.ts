/*
 * Checks the functions for the button dock and the spacing with fixed numbers, without rendering.
 */
import { expect, it } from "vitest";
import {
  compactValue,
  computeCompactLayout,
  getOnboardingFooterClosedPadding,
  getOnboardingFooterDockHeight,
  getOnboardingKeyboardDockOffset,
} from "./layout-metrics";

// The rule changes above 42: an inset of 43 gives 43 + 24 = 67 of padding, 63 + 67 = 130 of height
// and 67 - 16 = 51 of offset.
it.each([
  [0, 42, 105, 26],
  [42, 42, 105, 26],
  [43, 67, 130, 51],
  [48, 72, 135, 56],
])("docks the buttons above a system bar of %i px", (inset, padding, height, offset) => {
  expect(getOnboardingFooterClosedPadding(inset)).toBe(padding);
  expect(getOnboardingFooterDockHeight(inset)).toBe(height);
  expect(getOnboardingKeyboardDockOffset(inset)).toBe(offset);
});

it("docks them closer on other platforms", () => {
  expect([10, 34].map((inset) => getOnboardingFooterClosedPadding(inset, "ios"))).toEqual([24, 34]);
});

// The scarcer side counts, divided by a font scale above 1: 360 / 375 = 0.96, and 0.96 / 1.3 =
// 0.7385.
it.each([
  [375, 667, 1, 1],
  [800, 1200, 0.85, 1],
  [320, 568, 1, 0.8516],
  [360, 740, 1.3, 0.7385],
  [412, 892, 3, 0.5],
])("spaces a window of %i × %i at font scale %f by %f", (width, height, fontScale, factor) => {
  expect(computeCompactLayout({ width, height, fontScale }).spacingFactor).toBeCloseTo(factor, 4);
});

// At 0.75, 10 + 6 × 0.75 = 14.5, which rounds up to 15.
it.each([
  [0.5, 13],
  [0.7, 14],
  [0.75, 15],
  [0.99, 16],
  [1, 16],
])("shrinks a button's padding at factor %f to %i", (factor, padding) => {
  expect(compactValue(16, 10, factor)).toBe(padding);
});
