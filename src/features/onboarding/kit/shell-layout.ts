import { ONBOARDING_FOOTER_CLEARANCE, ONBOARDING_KEYBOARD_INPUT_CLEARANCE } from "./layout-metrics";
import { ONBOARDING_INLINE_ERROR_LINE_HEIGHT_CAP } from "./typography";

/** The distance between a step's title and its body, in px. */
const BODY_OFFSETS = {
  none: 0,
  default: 112,
  compact: 24,
  permissionsMedia: 44,
  intro: 32,
  options: 120,
  attributionGrid: 54,
} as const;

/** With "inputAnchor", the text field is at the same height on every step. */
export type OnboardingBodyOffset = keyof typeof BODY_OFFSETS | "inputAnchor";

const INPUT_ANCHOR_TARGET = 194;
const INPUT_ANCHOR_MIN_GAP = 24;

export interface AnchorFrame {
  /** The distance from the top of the body to the top of the field. */
  top: number;
  height: number;
}

export function getBodyOffset(
  offset: Exclude<OnboardingBodyOffset, "inputAnchor">,
  spacingFactor: number,
): number {
  return offset === "permissionsMedia"
    ? BODY_OFFSETS.permissionsMedia
    : Math.round(BODY_OFFSETS[offset] * spacingFactor);
}

const LEAST_BODY_OFFSET = 24;
const END_GAP = 16;

/** Moves a body closer to its title if it would otherwise be cut off at the bottom of the screen. */
export const fitBodyOffset = (offset: number, bodyHeight: number, viewportHeight: number): number =>
  Math.min(offset, Math.max(LEAST_BODY_OFFSET, viewportHeight - bodyHeight - END_GAP));

const getMinimumGap = (spacingFactor: number) => Math.round(INPUT_ANCHOR_MIN_GAP * spacingFactor);

export const getInputAnchorOffset = (
  titleBlockHeight: number,
  anchorTop: number,
  spacingFactor: number,
): number =>
  Math.max(
    getMinimumGap(spacingFactor),
    Math.round(INPUT_ANCHOR_TARGET * spacingFactor) - titleBlockHeight - anchorTop,
  );

/** Whether title, subtitle and field all have room above the keyboard. */
export function fitsWithSubtitle(
  /** The height above the keyboard. */
  rootHeight: number,
  titleBlockHeight: number,
  anchor: AnchorFrame,
  spacingFactor: number,
): boolean {
  const room = rootHeight - titleBlockHeight;
  const needed =
    getInputAnchorOffset(titleBlockHeight, anchor.top, spacingFactor) +
    anchor.top +
    anchor.height +
    ONBOARDING_KEYBOARD_INPUT_CLEARANCE;
  return room > 0 && room >= needed;
}

/** How the body moves up if the keyboard would cover its field or the error below it. */
export interface KeyboardYield {
  /** The height that a keyboard may have before the body moves. */
  keyboardRoom: number;
  /** How far the body can move up. */
  most: number;
}

/** One line more than the usual clearance, for errors of two lines. */
const YIELD_CLEARANCE = ONBOARDING_KEYBOARD_INPUT_CLEARANCE + ONBOARDING_INLINE_ERROR_LINE_HEIGHT_CAP;
const YIELD_MIN_GAP = 12;

export function getKeyboardYield(
  rootHeight: number,
  titleBlockHeight: number,
  anchor: AnchorFrame,
  spacingFactor: number,
): KeyboardYield {
  const offset = getInputAnchorOffset(titleBlockHeight, anchor.top, spacingFactor);
  const fieldBottom = titleBlockHeight + offset + anchor.top + anchor.height;
  return {
    keyboardRoom: rootHeight - fieldBottom - YIELD_CLEARANCE,
    most: Math.max(0, offset - YIELD_MIN_GAP),
  };
}

export function yieldToKeyboard({ keyboardRoom, most }: KeyboardYield, keyboardHeight: number): number {
  "worklet";
  return Math.min(most, Math.max(0, keyboardHeight - keyboardRoom));
}

/** Whether the content has to scroll. One pixel too many doesn't count, as it may come from rounding. */
export const overflows = (contentHeight: number, viewportHeight: number, obstruction: number): boolean =>
  Math.max(0, contentHeight - ONBOARDING_FOOTER_CLEARANCE) > viewportHeight - obstruction + 1;
