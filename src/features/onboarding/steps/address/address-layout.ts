import {
  getManualNoResultsQuery,
  hasAddressSuggestionRunway,
  shareRoomWithFooter,
} from "#/src/features/address";
import { getOnboardingFooterDockHeight } from "../../kit";
import { getLookupFeedback, type Lookup } from "./lookup-feedback";
import type { Field } from "./use-address-fields";

interface Screen {
  height: number;
  keyboardHeight: number;
  keyboardVisible: boolean;
  safeAreaBottom: number;
  /** Needed besides `streetInputFocused`, which turns false a moment before the street's field loses the focus. */
  focusedField: Field | undefined;
}

/** Decides which parts of the step are shown. While the keyboard is open, there is little room besides the search. */
export function getAddressLayout(lookup: Lookup, screen: Screen) {
  const { state, derived } = lookup;
  const { query, resolvedAddress, streetInputFocused } = state;
  const { hasSuggestions, hasPartialResolvedAddress, showApt } = derived;
  const { height, keyboardHeight, safeAreaBottom, focusedField } = screen;
  const hasQuery = query.trim() !== "";
  const noResultsValue = getManualNoResultsQuery(lookup);

  const isKeyboardUp = screen.keyboardVisible || keyboardHeight > 0;
  const isCompact = isKeyboardUp && (streetInputFocused || focusedField !== undefined);
  const isStreetLookupMode = streetInputFocused && !showApt && !hasPartialResolvedAddress;
  const isNearbySuggestionMode = state.suggestionState.mode === "nearby";
  // While the user goes on typing, the search is repeated, so the error of a lost connection is hidden.
  const isBeingRetried = state.errorKind === "network" && streetInputFocused;
  const hasFeedback = getLookupFeedback(lookup) !== null && !isBeingRetried;

  const { footerGivesWay, maxHeightWithFooter, maxHeightWithoutFooter } = shareRoomWithFooter(
    {
      screenHeight: height,
      keyboardHeight,
      keyboardVisible: screen.keyboardVisible,
      footerDockHeight: getOnboardingFooterDockHeight(safeAreaBottom),
      listTop: state.suggestionListTop,
      safeAreaBottom,
    },
    {
      hasSuggestions,
      isNearbySuggestionMode,
      isStreetLookupMode,
      // The apartment of a former street doesn't count until a new street is chosen.
      showApt: showApt && resolvedAddress !== null,
    },
  );
  const isOverflowing =
    hasSuggestions &&
    (isNearbySuggestionMode || (isCompact && !showApt && keyboardHeight < height)) &&
    !hasAddressSuggestionRunway(maxHeightWithoutFooter);
  const isWaitingForSuggestions =
    isStreetLookupMode && isKeyboardUp && hasQuery && !hasSuggestions && !noResultsValue && !hasFeedback;
  const isFooterHidden = isWaitingForSuggestions || isOverflowing || footerGivesWay;

  const room = isFooterHidden ? maxHeightWithoutFooter : maxHeightWithFooter;
  const hasVisibleSuggestions = hasSuggestions && (isOverflowing || hasAddressSuggestionRunway(room));
  return {
    isCompact,
    isFooterHidden,
    hasFeedback,
    hasVisibleSuggestions,
    noResultsValue,
    /** Undefined if the list takes all the height that is left. */
    listHeight: isOverflowing ? undefined : hasVisibleSuggestions || noResultsValue ? room : 0,
    isStreetSelected:
      resolvedAddress !== null &&
      (showApt || hasPartialResolvedAddress) &&
      !streetInputFocused &&
      focusedField !== "street",
    isStreetDimmed: hasFeedback && hasQuery && !resolvedAddress,
    isStreetMissing: state.apt.trim() !== "" && !hasQuery && !resolvedAddress,
    offersCurrentLocation:
      !hasPartialResolvedAddress &&
      !derived.hasOutsideSelectedCountryFeedback &&
      !hasVisibleSuggestions &&
      !state.error &&
      !hasQuery,
  };
}

export type AddressLayout = ReturnType<typeof getAddressLayout>;
