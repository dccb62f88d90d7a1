import { useEffect, useRef } from "react";
import { ScrollView, View } from "react-native";
import type { KeyboardAwareScrollViewProps } from "./contract";
import { changes, getSettledHeight, useKeyboardHeight } from "./phone";

/** Keeps the focused field above the keyboard, as the phone's own does. */
export function KeyboardAwareScrollView({
  bottomOffset = 0,
  enabled = true,
  children,
  ...props
}: KeyboardAwareScrollViewProps) {
  const scroll = useRef<ScrollView>(null);
  const keyboardHeight = useKeyboardHeight();

  useEffect(() => {
    const container = scroll.current?.getScrollableNode() as HTMLElement | undefined;
    if (!enabled || !container) return;
    const reveal = () => {
      const field = document.activeElement;
      if (!field || getSettledHeight() === 0 || !container.contains(field)) return;
      const hidden =
        field.getBoundingClientRect().bottom + bottomOffset - (window.innerHeight - getSettledHeight());
      if (hidden > 0) container.scrollBy({ top: hidden, behavior: "smooth" });
    };
    // The room for the keyboard is added to the content first.
    const revealNext = () => void requestAnimationFrame(reveal);
    const subscription = changes.add(revealNext);
    container.addEventListener("focusin", revealNext);
    return () => {
      subscription.remove();
      container.removeEventListener("focusin", revealNext);
    };
  }, [enabled, bottomOffset]);

  return (
    <ScrollView ref={scroll} {...props}>
      {children}
      {enabled && keyboardHeight > 0 ? <View style={{ height: keyboardHeight }} /> : null}
    </ScrollView>
  );
}
