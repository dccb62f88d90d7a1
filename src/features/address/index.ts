export * from "./debug-location";
export { formatEmergencyAddress } from "./format-emergency-address";
export {
  type CompleteAddress,
  completeAddressWithUserStreetNumber,
  formatSelectedStreetDisplay,
  isCompleteAddress,
} from "./lookup/candidate";
export { isOutsideSelectedCountryError } from "./lookup/errors";
export type { AddressLookupMessages, AddressLookupOptions, AddressLookupProvider } from "./lookup/options";
export type { AddressCandidate, AddressSuggestion } from "./lookup/types";
export {
  type AddressLookupController,
  useAddressLookupController,
} from "./lookup/use-address-lookup-controller";
export {
  fetchAddressFromCoordinates,
  fetchAddressFromPlace,
  fetchAddressFromQuery,
  fetchAddressSuggestionsFromCoordinates,
  fetchSuggestions,
} from "./places/client";
export { isGooglePlacesConfigured } from "./places/requests";
export { refetchAddress, toEmergencyAddressBody, useUpdateEmergencyAddress } from "./saving";
export { AutocompleteNote } from "./screens/autocomplete-note";
export { EmergencyAddressSheet } from "./screens/emergency-address";
export { getManualNoResultsQuery } from "./screens/lookup-view";
export { AddressSuggestionList } from "./screens/suggestion-list";
export {
  getAddressSuggestionMaxHeight,
  hasAddressSuggestionRunway,
  shouldHideFooterForAddressSuggestions,
} from "./screens/suggestion-list/sizing";
