export type {
  AddressCandidate,
  AddressLookupController,
  AddressLookupOptions,
  AddressSuggestion,
} from "./lookup/types";
