export * from "./debug-location";
export { formatEmergencyAddress } from "./format-emergency-address";
export {
  type CompleteAddress,
  formatSelectedStreetDisplay,
} from "./lookup/candidate";
export type { AddressLookupMessages, AddressLookupProvider } from "./lookup/options";
export type { AddressCandidate } from "./lookup/types";
export {
  type AddressLookupController,
  useAddressLookupController,
} from "./lookup/use-address-lookup-controller";
export { boundedLookupProvider } from "./places/bounded-lookup-provider";
export { isGooglePlacesConfigured } from "./places/requests";
export { refetchAddress, toEmergencyAddressBody, useUpdateEmergencyAddress } from "./saving";
export { AutocompleteNote } from "./screens/autocomplete-note";
export { EmergencyAddressSheet } from "./screens/emergency-address";
export { E911EmergencyLocationQuestion } from "./screens/emergency-location";
export { getManualNoResultsQuery } from "./screens/lookup-view";
export { AddressSuggestionList } from "./screens/suggestion-list";
export {
  getAddressSuggestionMaxHeight,
  hasAddressSuggestionRunway,
  shouldHideFooterForAddressSuggestions,
} from "./screens/suggestion-list/sizing";
