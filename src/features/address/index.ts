export * from "./debug-location";
export { formatEmergencyAddress } from "./format-emergency-address";
export { type CompleteAddress, formatSelectedStreetDisplay, hasCoordinate } from "./lookup/candidate";
export { getNoPositionError } from "./lookup/current-location";
export { isOutsideSelectedCountryError } from "./lookup/errors";
export type { AddressLookupLocation, AddressLookupMessages } from "./lookup/options";
export type { AddressCandidate, AddressSuggestion } from "./lookup/types";
export {
  type AddressLookupController,
  useAddressLookupController,
} from "./lookup/use-address-lookup-controller";
export {
  boundedLookupProvider,
  fetchAddressFromCoordinatesWithTimeout,
} from "./places/bounded-lookup-provider";
export { isGooglePlacesConfigured } from "./places/requests";
export {
  refetchAddress,
  toEmergencyAddressBody,
  useUpdateEmergencyAddress,
  useUpdateUserLocation,
} from "./saving";
export { AutocompleteNote } from "./screens/autocomplete-note";
export { EmergencyAddressSheet } from "./screens/emergency-address";
export { useEmergencyAddressMessages } from "./screens/lookup-messages";
export { getLookupError, getManualNoResultsQuery } from "./screens/lookup-view";
export { StreetAddressInput } from "./screens/street-address-input";
export { AddressSuggestionList } from "./screens/suggestion-list";
export {
  ADDRESS_SUGGESTION_MIN_ROW_HEIGHT,
  hasAddressSuggestionRunway,
  shareRoomWithFooter,
} from "./screens/suggestion-list/sizing";
