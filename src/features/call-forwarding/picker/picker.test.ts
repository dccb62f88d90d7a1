/*
 * Checks the picker's calculations with plain numbers and strings: the search by name, the title
 * on one line, the field's movement, the room for suggestions and the offset of the call overlay.
 * No component is rendered. Two of the tables start from shared values and list only what differs.
 */
import { expect, it } from "vitest";
import { getCallForwardingCallOverlayLayout } from "./call-overlay";
import { DEFAULT_SEARCH_CARRIERS } from "./constants";
import { calculateCarrierSuggestionsLayout, calculateFocusedInputContainerTranslateY } from "./geometry";
import { carrierMatchesSearch, normalizeCarrierSearchValue, normalizeFocusedTitle } from "./search";

it.each([
  ["AT&T", ["AT&T"]],
  ["at t", ["AT&T"]],
  ["H2O W", ["H2O Wireless"]],
  ["mobile", ["Xfinity Mobile", "T-Mobile", "Mint Mobile", "US Mobile", "Simple Mobile", "Ultra Mobile"]],
])("finds carriers by %s", (typed, names) => {
  const query = normalizeCarrierSearchValue(typed);
  const found = DEFAULT_SEARCH_CARRIERS.filter((option) => carrierMatchesSearch(option, query));
  // toEqual compares the order as well, so matches have to keep the order of the carrier list.
  expect(found.map(({ name }) => name)).toEqual(names);
});

it("writes a title of several lines on one", () => {
  expect(normalizeFocusedTitle("Use it for \n\n Calls")).toBe("Use it for Calls");
});

/**
 * With these values the field moves by -100 - (300 - 136) - 12 - 120 + 12 - 64 + 40 + 24 + 56 =
 * -328.
 */
const place = {
  focusAnimationProgress: 1,
  selectCarrierAnimationProgress: 0,
  targetHeaderTranslateY: 100,
  selectCarrierTopOffset: 300,
  chipsContainerHeight: 120,
  backButtonHeight: 40,
  fontScale: 1,
  appliesAndroidFocusedInputStackLift: true,
};

// A scale of 0.85 counts as 1, and 3.5 counts as 3, which adds 88 and gives -240. The selection
// has no effect at full focus and moves the field by -56 without it.
it.each([
  [-328, {}],
  [-328, { fontScale: 0.85 }],
  [-240, { fontScale: 3.5 }],
  [-328, { selectCarrierAnimationProgress: 1 }],
  [-56, { focusAnimationProgress: 0, selectCarrierAnimationProgress: 1 }],
])("moves the field by %i for %o", (distance, changes) => {
  expect(calculateFocusedInputContainerTranslateY({ ...place, ...changes })).toBe(distance);
});

// The top is 250 - 200 + 56 + 12 = 118. That leaves 800 - 300 - 118 - 8 = 374, while a keyboard of
// 700 would leave -26 and so gives 0.
it.each([
  [300, 118, 374],
  [700, 118, 0],
])("above a keyboard of %i the suggestions get their room", (keyboardInset, top, height) => {
  const layout = calculateCarrierSuggestionsLayout({
    windowHeight: 800,
    keyboardInset,
    modalTopInset: 0,
    inputPageY: 250,
    inputHeight: 56,
    inputTranslateY: -200,
    topMargin: 12,
    keyboardBottomGap: 8,
  });
  expect(layout).toMatchObject({ screenOverlayTop: top, screenOverlayAvailableHeight: height });
});

it.each([
  [452, { iosMajorVersion: 34 }],
  [190, { iosMajorVersion: Number.NaN }],
  [120, { iosMajorVersion: 34, windowHeight: 300 }],
  [250, { iosMajorVersion: 18, windowHeight: 500, fontScale: 2 }],
])("points at the system's question from %i", (offset, changes) => {
  const surroundings = { fontScale: 1, safeAreaBottom: 48, safeAreaTop: 24, windowHeight: 800 };
  const layout = getCallForwardingCallOverlayLayout({ ...surroundings, ...changes });
  expect(layout.containerBottomOffset).toBe(offset);
});
