import { useEffect, useLayoutEffect, useState } from "react";
import { useStore } from "zustand";
import { type AddressLookupActions, createAddressLookupActions } from "./actions";
import { AddressLookup } from "./address-lookup";
import { type AddressLookupDerivedState, getDerivedState } from "./derived-state";
import type { AddressLookupOptions } from "./options";
import type { AddressLookupState } from "./state";

export interface AddressLookupController {
  state: AddressLookupState;
  derived: AddressLookupDerivedState;
  /** The row whose details are on their way. */
  highlightedPlaceId: string | null;
  actions: AddressLookupActions;
}

function startLookup(options: AddressLookupOptions) {
  const lookup = new AddressLookup(options);
  return { lookup, actions: createAddressLookupActions(lookup) };
}

/** Finds an address, for every screen that needs one. The screen brings its texts and fields, and saves the address. */
export function useAddressLookupController(options: AddressLookupOptions): AddressLookupController {
  const [{ lookup, actions }] = useState(() => startLookup(options));
  useLayoutEffect(() => {
    lookup.options = options;
  });
  useEffect(() => () => lookup.dispose(), [lookup]);
  const { state, highlightedPlaceId } = useStore(lookup.store);
  return { state, derived: getDerivedState(state, options), highlightedPlaceId, actions };
}
