/*
 * Switches the page's scrolling on and off as the search is focused, left, or answered with a
 * carrier. One timer at most is pending, and settle drops it before each new state.
 */
import { useEffect, useRef, useState } from "react";
import type { ScrollView } from "react-native";
import { SCROLL_TO_END_TIMEOUT } from "./constants";

/** Holds the page still while the user searches, and shows the button below once a carrier is chosen. */
export function useCallForwardingLayoutScroll() {
  const scrollViewRef = useRef<ScrollView>(null);
  const [isScrollEnabled, setIsScrollEnabled] = useState(true);
  const pending = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(pending.current), []);

  const settle = (scrolls: boolean) => {
    // Without this, a search focused soon after a choice would still be scrolled to the end.
    clearTimeout(pending.current);
    setIsScrollEnabled(scrolls);
  };
  return {
    scrollViewRef,
    isScrollEnabled,
    handleSearchInputFocus(): void {
      settle(false);
      scrollViewRef.current?.scrollTo({ y: 0, animated: false });
    },
    handleCarrierSelect(): void {
      settle(true);
      pending.current = setTimeout(
        () => scrollViewRef.current?.scrollToEnd({ animated: true }),
        SCROLL_TO_END_TIMEOUT,
      );
    },
    handleCarrierDeselect: () => settle(false),
    handleSearchInputBlur(hasCarrier: boolean): void {
      // Leaves the timer alone: a blur that follows a choice must not cancel the scroll to the
      // button.
      if (hasCarrier) setIsScrollEnabled(true);
      else settle(true);
    },
  };
}
