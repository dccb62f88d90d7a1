export { hexToRgbTriplet } from "#/src/design-system/hex-to-rgb-triplet";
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
