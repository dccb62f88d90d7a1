import { useEffect, useRef, useState } from "react";
import { ScrollView, View } from "react-native";
import type { KeyboardAwareScrollViewProps } from "./contract";
import { changes, getSettledHeight } from "./phone";

/** Keeps the focused field above the keyboard, as the phone's own does. */
export function KeyboardAwareScrollView({
  bottomOffset = 0,
  enabled = true,
  children,
  ...props
}: KeyboardAwareScrollViewProps) {
  const scroll = useRef<ScrollView>(null);
  const [coveredHeight, setCoveredHeight] = useState(0);

  useEffect(() => {
    const container = scroll.current?.getScrollableNode() as HTMLElement | undefined;
    if (!enabled || !container) return;
    const coveredBelow = (element: Element) =>
      getSettledHeight() &&
      element.getBoundingClientRect().bottom - (window.innerHeight - getSettledHeight());
    const reveal = () => {
      const field = document.activeElement;
      if (!field || getSettledHeight() === 0 || !container.contains(field)) return;
      const hidden = coveredBelow(field) + bottomOffset;
      if (hidden > 0) container.scrollBy({ top: hidden, behavior: "smooth" });
    };
    const revealNext = () => void requestAnimationFrame(reveal);
    // In the next frame, since a sheet first makes way for the keyboard.
    const makeRoom = () =>
      void requestAnimationFrame(() => {
        setCoveredHeight(Math.max(0, coveredBelow(container)));
        revealNext();
      });
    makeRoom();
    const subscription = changes.add(makeRoom);
    container.addEventListener("focusin", revealNext);
    return () => {
      subscription.remove();
      container.removeEventListener("focusin", revealNext);
    };
  }, [enabled, bottomOffset]);

  return (
    <ScrollView ref={scroll} {...props}>
      {children}
      {enabled && coveredHeight > 0 ? <View style={{ height: coveredHeight }} /> : null}
    </ScrollView>
  );
}
