export { COUNTRIES, type Country, DEFAULT_COUNTRY_CODE, findCountry } from "./countries";
export {
  clampSelection,
  displaySelectionAfterRawOffset,
  displaySelectionToRawSelection,
  formatDialedInput,
  normalizeDialedInput,
  type TextSelection,
} from "./dialed-number";
export { hexToRgbTriplet } from "./hex-to-rgb-triplet";
export { holdEvents } from "./keypad/hold-events";
export { KEEP_FOCUS } from "./keypad/keep-focus";
export {
  DEFAULT_SCALE,
  PRESS_SPRING,
  PRESSED_SCALE,
  triggerPressHaptic,
  usePressScale,
} from "./press-feedback";
export { useHeldRepeat } from "./use-held-repeat";
