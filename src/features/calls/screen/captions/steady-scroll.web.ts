import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef } from "react";
import type { ScrollView, ScrollViewProps } from "react-native";
import { useReducedMotion } from "#/src/platform/window";

const GLIDE = { duration: 200, easing: "cubic-bezier(0.2, 0, 0, 1)", composite: "add" } as const;

/** The block at the top of the view, and where it stood. */
interface Anchor {
  block: HTMLElement;
  top: number;
  scrollTop: number;
  viewHeight: number;
}

function findAnchor(viewport: HTMLElement, content: HTMLElement): Anchor | undefined {
  const { scrollTop, clientHeight: viewHeight } = viewport;
  for (const block of content.children) {
    if (!(block instanceof HTMLElement)) continue;
    const top = block.offsetTop;
    if (top + block.offsetHeight > scrollTop) return { block, top, scrollTop, viewHeight };
  }
  return undefined;
}

function partsOf(scroll: RefObject<ScrollView | null>) {
  const viewport = scroll.current?.getScrollableNode() as HTMLElement | undefined;
  const content = viewport?.firstElementChild;
  return viewport && content instanceof HTMLElement ? { viewport, content } : undefined;
}

/**
 * As on the phone, but corrected within the frame that draws the change, so that lines never jump. `onPlaced` is called
 * with each scroll offset that this sets, so that it isn't taken for a move by the reader.
 */
export function useSteadyScroll(
  scroll: RefObject<ScrollView | null>,
  following: boolean,
  onPlaced: (offset: number) => void,
): ScrollViewProps {
  const anchor = useRef<Anchor>(undefined);
  const reduceMotion = useReducedMotion();

  const settle = useEffectEvent((glides: boolean) => {
    const found = partsOf(scroll);
    if (!found) return;
    const { viewport, content } = found;
    const before = anchor.current;
    const shift = before?.block.isConnected ? before.block.offsetTop - before.top : 0;
    if (following) {
      // Not `scrollHeight`, which is larger while lines are gliding.
      const end = Math.max(0, content.offsetHeight - viewport.clientHeight);
      viewport.scrollTop = end;
      // When the view gets another height, its last line stays at its lower edge.
      const isSameView = before?.viewHeight === viewport.clientHeight;
      const rise = isSameView ? end - before.scrollTop - shift : 0;
      if (glides && !reduceMotion && rise > 0 && rise < viewport.clientHeight / 2)
        content.animate([{ transform: `translateY(${rise}px)` }, { transform: "none" }], GLIDE);
    } else if (shift !== 0) {
      viewport.scrollTop += shift;
    }
    onPlaced(viewport.scrollTop);
    anchor.current = findAnchor(viewport, content);
  });

  useLayoutEffect(() => settle(true));

  useEffect(() => {
    const found = partsOf(scroll);
    if (!found) return;
    const { viewport, content } = found;
    const remember = () => {
      anchor.current = findAnchor(viewport, content);
    };
    const resized = new ResizeObserver(() => settle(false));
    resized.observe(viewport);
    resized.observe(content);
    viewport.addEventListener("scroll", remember, { passive: true });
    return () => {
      resized.disconnect();
      viewport.removeEventListener("scroll", remember);
    };
  }, [scroll]);

  return {};
}
