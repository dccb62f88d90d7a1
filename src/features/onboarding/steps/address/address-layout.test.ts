/*
 * Checks which parts of the address step are shown for a given search state, keyboard and focus.
 * Each case changes a fresh lookup state, the real `getDerivedState` completes it, and the layout
 * is compared only in the fields that the case names. The list heights come from the real sizing
 * functions, so a change to those measures shows up here too.
 */
import { expect, test, vi } from "vitest";
import { getDerivedState } from "#/src/features/address/lookup/derived-state";
import { type AddressLookupState, createAddressLookupState } from "#/src/features/address/lookup/state";
import { type AddressLayout, getAddressLayout } from "./address-layout";

// Vitest moves these mocks above the imports. They stand in for the index modules with just the
// modules that the layout needs, whose functions stay real.
vi.mock("#/src/features/address", async () => ({
  ...(await import("#/src/features/address/screens/suggestion-list/sizing")),
  ...(await import("#/src/features/address/screens/lookup-view")),
}));
vi.mock("../../kit", () => import("../../kit/layout-metrics"));

const STREET = {
  formatted: "Old Mill Road, Woodstock, NY 12498, USA",
  streetName: "Old Mill Road",
  city: "Woodstock",
  state: "NY",
  zip: "12498",
  country: "US",
  latitude: 42,
  longitude: -74,
};
/**
 * Differs from `STREET` only in having a house number.
 */
const HOUSE = { ...STREET, streetNumber: "12" };
const suggestions = [{ placeId: "p", mainText: "", secondaryText: "" }];
const FOUND = { suggestionState: { mode: "manual" as const, suggestions } };
/**
 * Nearby suggestions can overflow the screen without a keyboard, while manual ones do so only in
 * the compact layout.
 */
const NEARBY = { suggestionState: { mode: "nearby" as const, suggestions } };
/**
 * Both the focus and the text are needed for the state of waiting for suggestions, which hides the
 * footer while the keyboard is up.
 */
const TYPING = { streetInputFocused: true, query: "12 old" };
/**
 * This kind of error is hidden while the street's input has the focus, and shown otherwise.
 */
const OFFLINE = { error: "…", errorKind: "network" } as const;

interface Case {
  /**
   * Laid over the fresh state, so a case names only what differs from it.
   */
  state: Partial<AddressLookupState>;
  /** The keyboard's height, on a screen of 800 px. */
  keyboard?: number;
  /**
   * Separate from `streetInputFocused`, so that a case can hold the moment when the flag is
   * already false but the street's field still has the focus.
   */
  focused?: "street" | "streetNumber" | "apt";
  /**
   * Fields left out aren't checked, but a `listHeight` given as undefined is: it means that the
   * list takes all the height left.
   */
  expected: Partial<AddressLayout>;
}

// The heights follow from the screen's 800 px. With the list's top at 200, a keyboard of 450
// leaves 150 px and the list gets 126; with the top at 640 and no keyboard, 160 px are left and it
// gets 136. So 24 px stay free when the button is hidden. A keyboard of 300 leaves 300 px, of
// which the button and its spacing take 129, hence 171. A keyboard of 560, or a top at 760, leaves
// only 40 px, too little for one suggestion.
test.each<[string, Case]>([
  [
    "at first the phone's own place is offered",
    { state: {}, expected: { offersCurrentLocation: true, isCompact: false, isFooterHidden: false } },
  ],
  [
    "until suggestions come nobody needs the button",
    { state: TYPING, keyboard: 300, expected: { isFooterHidden: true, isCompact: true, listHeight: 0 } },
  ],
  [
    "text that found nothing may still be looked up whole",
    {
      state: { ...TYPING, emptyManualSuggestionsQuery: "12 old" },
      keyboard: 300,
      expected: { isFooterHidden: false, noResultsValue: "12 old", listHeight: 171 },
    },
  ],
  [
    "suggestions end above the button",
    {
      state: { ...TYPING, ...FOUND },
      keyboard: 300,
      expected: { isFooterHidden: false, hasVisibleSuggestions: true, listHeight: 171 },
    },
  ],
  [
    "where they would not fit beside it, the button gives way",
    {
      state: { ...TYPING, ...FOUND },
      keyboard: 450,
      expected: { isFooterHidden: true, hasVisibleSuggestions: true, listHeight: 126 },
    },
  ],
  [
    "where not even one fits, they take what there is",
    {
      state: { ...TYPING, ...FOUND },
      keyboard: 560,
      expected: { isFooterHidden: true, hasVisibleSuggestions: true, listHeight: undefined },
    },
  ],
  [
    "addresses nearby take the place of the link to them",
    {
      state: NEARBY,
      expected: { offersCurrentLocation: false, hasVisibleSuggestions: true },
    },
  ],
  [
    "they are seen also below an apartment that was left over, where the button is of no use",
    {
      state: { ...NEARBY, apt: "4B", suggestionListTop: 640 },
      expected: { isFooterHidden: true, hasVisibleSuggestions: true, listHeight: 136 },
    },
  ],
  [
    "and at the end of a screen that has no room for them, to scroll to",
    {
      state: { ...NEARBY, apt: "4B", suggestionListTop: 760 },
      expected: { isFooterHidden: true, hasVisibleSuggestions: true, listHeight: undefined },
    },
  ],
  [
    "a failed connection doesn't hold up the typing",
    {
      state: { ...TYPING, ...OFFLINE },
      keyboard: 300,
      expected: { hasFeedback: false, isStreetDimmed: false },
    },
  ],
  [
    "text that led nowhere steps back behind the reason",
    { state: { query: "12 old", ...OFFLINE }, expected: { hasFeedback: true, isStreetDimmed: true } },
  ],
  [
    "a found street keeps its field until the next one has the keyboard",
    {
      state: { resolvedAddress: STREET, query: STREET.formatted },
      keyboard: 300,
      focused: "street",
      expected: { isStreetSelected: false, isCompact: true, isFooterHidden: false },
    },
  ],
  [
    "then it stands as one line",
    {
      state: { resolvedAddress: HOUSE, query: HOUSE.formatted },
      keyboard: 300,
      focused: "apt",
      expected: { isStreetSelected: true, isCompact: true, isFooterHidden: false },
    },
  ],
  ["an apartment needs a street", { state: { apt: "4B" }, expected: { isStreetMissing: true } }],
])("%s", (_, { state: changes, keyboard = 0, focused, expected }) => {
  const state = { ...createAddressLookupState(null, 200), ...changes };
  // Derived after the changes are applied, so that `state` and `derived` can't contradict each
  // other.
  const derived = getDerivedState(state, {
    countryCode: "US",
    submitPending: false,
    messages: { partialAddressHint: "" },
  });
  // The keyboard counts as visible as soon as it has a height, and a bottom inset of 0 keeps the
  // expected heights free of any device's safe area.
  const screen = {
    height: 800,
    keyboardHeight: keyboard,
    keyboardVisible: keyboard > 0,
    safeAreaBottom: 0,
    focusedField: focused,
  };
  expect(getAddressLayout({ state, derived }, screen)).toMatchObject(expected);
});
