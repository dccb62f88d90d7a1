export { hexToRgbTriplet } from "#/src/design-system/hex-to-rgb-triplet";
export { holdEvents } from "#/src/design-system/keypad/hold-events";
export {
  DEFAULT_SCALE,
  PRESS_SPRING,
  PRESSED_SCALE,
  triggerPressHaptic,
  usePressScale,
} from "#/src/design-system/keypad/press-feedback";
export { useHeldRepeat } from "#/src/design-system/keypad/use-held-repeat";
export {
  COUNTRIES,
  type Country,
  DEFAULT_COUNTRY_CODE,
  findCountry,
} from "#/src/foundation/phone-numbers/countries";
export {
  clampSelection,
  displaySelectionAfterRawOffset,
  displaySelectionToRawSelection,
  formatDialedInput,
  normalizeDialedInput,
  type TextSelection,
} from "#/src/foundation/phone-numbers/dialed-number";
export { KEEP_FOCUS } from "./keypad/keep-focus";
