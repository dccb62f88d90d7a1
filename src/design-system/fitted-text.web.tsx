import { type ComponentProps, type Ref, useLayoutEffect, useRef } from "react";
import { Text } from "react-native";
import { assignRef } from "./assign-ref";

const SMALLEST = 0.5;
const STEP = 0.05;

/** Compares exact widths, too: `scrollWidth` is rounded, and a fraction of a pixel too much already cuts letters off. */
function isCut(text: HTMLElement): boolean {
  // Not on the screen yet.
  if (text.clientWidth === 0) return false;
  const whole = document.createRange();
  whole.selectNodeContents(text);
  const isTooWide = whole.getBoundingClientRect().width > text.getBoundingClientRect().width + 0.1;
  return isTooWide || text.scrollWidth > text.clientWidth || text.scrollHeight > text.clientHeight + 2;
}

function shrink(text: HTMLElement, smallest: number) {
  text.style.zoom = "";
  for (let zoom = 1 - STEP; zoom >= smallest && isCut(text); zoom -= STEP) text.style.zoom = String(zoom);
}

/** A browser knows no `adjustsFontSizeToFit`. */
export function FittedText({
  ref,
  onLayout,
  minimumFontScale = SMALLEST,
  ...props
}: ComponentProps<typeof Text> & { ref?: Ref<Text> }) {
  const text = useRef<Text>(null);
  const refit = () => shrink(text.current as unknown as HTMLElement, minimumFontScale);
  useLayoutEffect(refit);
  return (
    <Text
      {...props}
      ref={(element) => {
        text.current = element;
        assignRef(ref, element);
      }}
      onLayout={(event) => {
        refit();
        onLayout?.(event);
      }}
    />
  );
}
