export const ADDRESS_SUGGESTION_MIN_ROW_HEIGHT = 56;
const ADDRESS_SUGGESTION_LIST_TOP_MARGIN = 8;
const BOTTOM_GAP = 16;

interface Room {
  screenHeight: number;
  keyboardHeight: number;
  keyboardVisible: boolean;
  /** Of the area that holds the screen's docked button. */
  footerDockHeight: number;
  footerVisible: boolean;
  /** Where the list begins, from the window's top. */
  listTop: number;
  safeAreaBottom?: number;
}

/** How tall the list may grow before it meets the keyboard, the docked button or the screen's end. */
export function getAddressSuggestionMaxHeight({
  screenHeight,
  keyboardHeight,
  keyboardVisible,
  footerDockHeight,
  footerVisible,
  listTop,
  safeAreaBottom = 0,
}: Room): number {
  const keyboard = keyboardVisible ? Math.max(0, keyboardHeight) : 0;
  // The keyboard and the docked button cover the system's bar.
  const footer = footerVisible ? footerDockHeight : keyboard > 0 ? 0 : safeAreaBottom;
  const height = screenHeight - keyboard - footer - listTop - ADDRESS_SUGGESTION_LIST_TOP_MARGIN - BOTTOM_GAP;
  return Math.max(0, Math.floor(height));
}

/** A list that can't show one whole row is of no use. */
export const hasAddressSuggestionRunway = (height: number) => height >= ADDRESS_SUGGESTION_MIN_ROW_HEIGHT;

interface FooterQuestion {
  hasSuggestions: boolean;
  isNearbySuggestionMode: boolean;
  isStreetLookupMode: boolean;
  maxHeightWithFooter: number;
  maxHeightWithoutFooter: number;
  showApt: boolean;
}

/** Whether to hide the docked button, because a row fits only without it. */
export const shouldHideFooterForAddressSuggestions = ({
  hasSuggestions,
  isNearbySuggestionMode,
  isStreetLookupMode,
  maxHeightWithFooter,
  maxHeightWithoutFooter,
  showApt,
}: FooterQuestion): boolean =>
  hasSuggestions &&
  !showApt &&
  (isStreetLookupMode || isNearbySuggestionMode) &&
  hasAddressSuggestionRunway(maxHeightWithoutFooter) &&
  !hasAddressSuggestionRunway(maxHeightWithFooter);

/** The list's greatest height with the docked button and without it, and whether the button gives way. */
export function shareRoomWithFooter(
  room: Omit<Room, "footerVisible">,
  question: Omit<FooterQuestion, "maxHeightWithFooter" | "maxHeightWithoutFooter">,
) {
  const maxHeightWithFooter = getAddressSuggestionMaxHeight({ ...room, footerVisible: true });
  const maxHeightWithoutFooter = getAddressSuggestionMaxHeight({ ...room, footerVisible: false });
  const heights = { maxHeightWithFooter, maxHeightWithoutFooter };
  return { ...heights, footerGivesWay: shouldHideFooterForAddressSuggestions({ ...question, ...heights }) };
}
