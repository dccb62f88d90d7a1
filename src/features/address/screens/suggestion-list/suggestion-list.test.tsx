// @vitest-environment jsdom

import { i18n } from "@lingui/core";
import { I18nProvider } from "@lingui/react";
import { cleanup, render, screen } from "@testing-library/react";
import type { ComponentProps } from "react";
import { afterEach, expect, it, vi } from "vitest";
import { AddressSuggestionList } from ".";
import { getAddressSuggestionMaxHeight, shouldHideFooterForAddressSuggestions } from "./sizing";

const ROWS = ["a", "b", "c"].map((placeId) => ({ placeId, mainText: placeId, secondaryText: "IL" }));

/**
 * The given props are spread last, so a test can replace any default, rows included. The returned
 * mocks are the ones the list calls, unless a test passes its own.
 */
function show(props: Partial<ComponentProps<typeof AddressSuggestionList>>) {
  const actions = { onSelect: vi.fn(), onEnterManually: vi.fn(), onContactSupport: vi.fn() };
  render(
    <I18nProvider i18n={i18n}>
      <AddressSuggestionList suggestions={ROWS} mode="manual" testID="list" {...actions} {...props} />
    </I18nProvider>,
  );
  return actions;
}
// The tests reuse the same ids, so a list left mounted would be found by the next test's queries.
afterEach(cleanup);

// The heights 56 and 55 pin both sides of the one-row limit, and " " pins that blank text is no
// failed search.
it.each<[string, Partial<ComponentProps<typeof AddressSuggestionList>>, string[]]>([
  ["rows", {}, ["list", "list.0"]],
  ["rows in the room of one", { maxHeight: 56 }, ["list", "list.0"]],
  ["nothing in less", { maxHeight: 55 }, []],
  ["nothing without rows", { suggestions: [], noResultsValue: " " }, []],
  ["that there are none", { suggestions: [], noResultsValue: "zz" }, ["list", "list.no-results"]],
  ["nothing where nothing is near", { suggestions: [], noResultsValue: "zz", mode: "nearby" }, []],
  ["what is near, and a way back to typing", { mode: "nearby" }, ["list", "list.0", "list.manual"]],
])("shows %s", (_what, props, expected) => {
  show(props);
  const candidates = ["list", "list.0", "list.manual", "list.no-results"];
  // The filter keeps the order of candidates, so the expected ids have to be listed in that order.
  expect(candidates.filter((id) => screen.queryByTestId(id))).toEqual(expected);
});

it("draws no line above the marked row, and hands over the row that is tapped", () => {
  const { onSelect } = show({ selectedPlaceId: "b" });
  // Row a has no line because the marked b follows, b has one because c is unmarked, and c has
  // none because it is last.
  expect(ROWS.map((_row, index) => !!screen.queryByTestId(`list.${index}.divider`))).toEqual([
    false,
    true,
    false,
  ]);
  screen.getByTestId("list.2").click();
  expect(onSelect).toHaveBeenCalledExactlyOnceWith(ROWS[2]);
});

it("leads to the support from an empty answer", () => {
  const { onContactSupport } = show({ suggestions: [], noResultsValue: "zz" });
  screen.getByRole("link", { name: "contact us" }).click();
  expect(onContactSupport).toHaveBeenCalledOnce();
});

/**
 * Leaves out safeAreaBottom, which then counts as 0.
 */
const ROOM = {
  screenHeight: 800,
  keyboardHeight: 300,
  keyboardVisible: true,
  footerDockHeight: 84,
  listTop: 380,
};

it("sends the docked button away when only then a row fits", () => {
  const maxHeightWithFooter = getAddressSuggestionMaxHeight({ ...ROOM, footerVisible: true });
  const maxHeightWithoutFooter = getAddressSuggestionMaxHeight({ ...ROOM, footerVisible: false });
  // With the button: 800 - 300 - 84 - 380 - 8 - 16 = 12, less than a row's 56. Without it the 84
  // come back, giving 96, enough for one row.
  expect([maxHeightWithFooter, maxHeightWithoutFooter]).toEqual([12, 96]);
  const question = {
    hasSuggestions: true,
    isNearbySuggestionMode: false,
    isStreetLookupMode: true,
    maxHeightWithFooter,
    maxHeightWithoutFooter,
    showApt: false,
  };
  expect(shouldHideFooterForAddressSuggestions(question)).toBe(true);
  // From here each question changes one condition of the case above, which alone is enough to keep
  // the button.
  expect(shouldHideFooterForAddressSuggestions({ ...question, showApt: true })).toBe(false);
  expect(shouldHideFooterForAddressSuggestions({ ...question, isStreetLookupMode: false })).toBe(false);
  // Exactly one row's height already fits beside the button, so it may stay.
  expect(shouldHideFooterForAddressSuggestions({ ...question, maxHeightWithFooter: 56 })).toBe(false);
});

it("keeps clear of the system's bar where nothing covers it", () => {
  const closed = { ...ROOM, keyboardHeight: 0, safeAreaBottom: 24 };
  // 800 - 24 - 380 - 8 - 16 = 372: with neither keyboard nor button, the bar's 24 are taken off.
  expect(getAddressSuggestionMaxHeight({ ...closed, footerVisible: false })).toBe(372);
  // 800 - 84 - 380 - 8 - 16 = 312: the button's area replaces the bar's 24 and isn't added to it.
  expect(getAddressSuggestionMaxHeight({ ...closed, footerVisible: true })).toBe(312);
  // The sum would be -388 here, and the result stops at 0.
  expect(getAddressSuggestionMaxHeight({ ...ROOM, listTop: 780, footerVisible: true })).toBe(0);
});
