import { type RefObject, useEffect, useEffectEvent, useState } from "react";
import type { View } from "react-native";
import { useKeyboardHeight, useKeyboardVisible } from "#/src/platform/keyboard";
import { useInsets, useWindowSize } from "#/src/platform/window";
import { shareRoomWithFooter } from "../suggestion-list/sizing";
import type { EmergencyAddressEditor } from "./use-emergency-address-controller";

const HIGHEST_LIST = 180;
const FOOTER_DOCK_HEIGHT = 84;
/** Until the list has been drawn for the first time. */
const USUAL_LIST_TOP = 380;

/** How much of the screen the suggestions get, and whether the docked button gives way to them. */
export function useListRoom(list: RefObject<View | null>, { state }: EmergencyAddressEditor) {
  const { suggestions } = state;
  const [listTop, setListTop] = useState(USUAL_LIST_TOP);
  const measureList = () =>
    list.current?.measureInWindow((_x, y) => {
      if (Number.isFinite(y)) setListTop(Math.round(y));
    });
  const measure = useEffectEvent(measureList);
  // The list may have moved without a layout event of its own, as the sheet slid up or its content scrolled.
  // biome-ignore lint/correctness/useExhaustiveDependencies: new rows are the occasion
  useEffect(() => measure(), [suggestions]);
  const room = {
    screenHeight: useWindowSize().height,
    keyboardHeight: useKeyboardHeight(),
    keyboardVisible: useKeyboardVisible(),
    footerDockHeight: FOOTER_DOCK_HEIGHT,
    listTop,
    safeAreaBottom: useInsets().bottom,
  };
  const { footerGivesWay, maxHeightWithFooter, maxHeightWithoutFooter } = shareRoomWithFooter(room, {
    hasSuggestions: suggestions.length > 0,
    isNearbySuggestionMode: state.suggestionMode === "nearby",
    isStreetLookupMode: state.streetInputFocused && !state.showApt && !state.showStreetNumber,
    showApt: state.showApt,
  });
  return {
    isFooterHidden: footerGivesWay,
    maxHeight: Math.min(HIGHEST_LIST, footerGivesWay ? maxHeightWithoutFooter : maxHeightWithFooter),
    measureList,
  };
}
