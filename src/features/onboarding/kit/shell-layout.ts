import { ONBOARDING_FOOTER_CLEARANCE, ONBOARDING_KEYBOARD_INPUT_CLEARANCE } from "./layout-metrics";

/** The room above a step's body. */
const BODY_OFFSETS = {
  none: 0,
  default: 112,
  compact: 24,
  permissionsMedia: 44,
  intro: 32,
  options: 120,
  attributionGrid: 54,
} as const;

/** With "inputAnchor" the step's field stands at the same height on every step. */
export type OnboardingBodyOffset = keyof typeof BODY_OFFSETS | "inputAnchor";

const INPUT_ANCHOR_TARGET = 194;
const INPUT_ANCHOR_MIN_GAP = 24;

export interface AnchorFrame {
  /** Its top edge in the body's content. */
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

/** Whether the field still clears the keyboard with the whole title block above it. */
export function fitsWithSubtitle(
  /** Down to the keyboard. */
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

/** How a body that can't scroll gives way to a keyboard that would reach its field. */
export interface KeyboardYield {
  /** The height that a keyboard may have before the body moves. */
  keyboardRoom: number;
  /** How far the body can move up. */
  most: number;
}

export const getKeyboardYield = (
  rootHeight: number,
  titleBlockHeight: number,
  anchor: AnchorFrame,
  spacingFactor: number,
): KeyboardYield => {
  const offset = getInputAnchorOffset(titleBlockHeight, anchor.top, spacingFactor);
  return {
    keyboardRoom:
      rootHeight -
      titleBlockHeight -
      offset -
      anchor.top -
      anchor.height -
      ONBOARDING_KEYBOARD_INPUT_CLEARANCE,
    most: offset - getMinimumGap(spacingFactor),
  };
};

export function yieldToKeyboard({ keyboardRoom, most }: KeyboardYield, keyboardHeight: number): number {
  "worklet";
  return Math.min(most, Math.max(0, keyboardHeight - keyboardRoom));
}

/** A pixel lost to rounding is no reason to scroll. */
export const overflows = (contentHeight: number, viewportHeight: number, obstruction: number): boolean =>
  Math.max(0, contentHeight - ONBOARDING_FOOTER_CLEARANCE) > viewportHeight - obstruction + 1;
