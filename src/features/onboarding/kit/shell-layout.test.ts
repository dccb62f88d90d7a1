/*
 * Checks the layout arithmetic of the shell with plain numbers, without rendering anything. The
 * expected values sit on the edges where a result changes.
 */
import { expect, it } from "vitest";
import {
  fitBodyOffset,
  fitsWithSubtitle,
  getBodyOffset,
  getInputAnchorOffset,
  getKeyboardYield,
  overflows,
  yieldToKeyboard,
} from "./shell-layout";

it("halves the room above a body in the smallest windows, but for media", () => {
  const offsets = ["default", "options", "attributionGrid", "intro", "compact", "permissionsMedia"] as const;
  expect(offsets.map((offset) => getBodyOffset(offset, 0.5))).toEqual([56, 60, 27, 16, 12, 44]);
});

it("moves a body up that would be cut off, but not into its title", () => {
  // At 400 px, 500 - 400 - 16 leaves 84. At 500 nothing is left, so the least offset of 24
  // applies.
  expect([200, 400, 500].map((height) => fitBodyOffset(115, height, 500))).toEqual([115, 84, 24]);
});

it("puts the field at one height under any title that leaves it room", () => {
  const fieldTop = (title: number) => title + getInputAnchorOffset(title, 10, 1) + 10;
  expect([37, 106, 160].map(fieldTop)).toEqual([194, 194, 194]);
  expect(getInputAnchorOffset(180, 10, 1)).toBe(24);
});

it("drops the subtitle only where the keyboard would reach the field", () => {
  const anchor = { top: 0, height: 57 };
  // The field starts 194 - 106 = 88 below the title block and is 57 high. At 362 the room of 256
  // just holds that and the clearance; one pixel less doesn't.
  expect(fitsWithSubtitle(362, 106, anchor, 1)).toBe(true);
  expect(fitsWithSubtitle(361, 106, anchor, 1)).toBe(false);
  expect(fitsWithSubtitle(100, 106, anchor, 1)).toBe(false);
});

it("moves the field up with a keyboard that comes near, no further than to the title", () => {
  // The field's offset is 194 - 74 = 120, and 12 of it must remain, so the body moves by 108 at
  // most.
  const keyboardYield = getKeyboardYield(573, 74, { top: 0, height: 57 }, 1);
  const moved = [0, 189, 199, 300, 400].map((height) => yieldToKeyboard(keyboardYield, height));
  expect(moved).toEqual([0, 0, 10, 108, 108]);
});

it("scrolls for two pixels that don't fit, not for one", () => {
  expect([501, 502].map((height) => overflows(height + 180, 605, 105))).toEqual([false, true]);
});
