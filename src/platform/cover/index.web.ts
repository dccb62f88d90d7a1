import { useLayoutEffect, useRef } from "react";
import type { View } from "react-native";
import { accessibility } from "../accessibility";
import type { CoveredScreens as CoveredScreensType, UseCover } from "./contract";
import { takesFocusBack } from "./takes-focus-back";

let covers: Element[] = [];
let covered: HTMLElement[] = [];

/** The elements that a cover hides: all that come before it in the page. */
function findBelow(cover: Element): HTMLElement[] {
  const below: HTMLElement[] = [];
  for (let level: Element | null = cover; level && level !== document.body; level = level.parentElement) {
    for (let other = level.previousElementSibling; other; other = other.previousElementSibling) {
      if (other instanceof HTMLElement) below.push(other);
    }
  }
  return below;
}

function change(next: Element[]) {
  covers = next;
  for (const element of covered) element.inert = false;
  covered = covers.flatMap(findBelow);
  for (const element of covered) element.inert = true;
}

/** The window inside a cover, named by its heading where it has no name of its own. */
function findWindow(cover: Element): Element {
  const window = cover.querySelector('[role="dialog"], [role="menu"]') ?? cover;
  const heading = window.querySelector('h1, h2, h3, [role="heading"]');
  if (window.role === "dialog" && heading) window.ariaLabel ??= heading.textContent;
  return window;
}

export const useCover: UseCover = (isCovering = true) => {
  const view = useRef<View>(null);
  useLayoutEffect(() => {
    const cover = view.current as Element | null;
    if (!isCovering || !cover) return;
    const focusedBefore = document.activeElement;
    change([...covers, cover]);
    let frame = 0;
    const takeFocus = () => {
      if (cover.contains(document.activeElement)) return;
      accessibility.setFocus(findWindow(cover));
      // A cover that fades in is hidden at first and can't take the focus: the next frame tries again.
      if (getComputedStyle(cover).visibility === "hidden") frame = requestAnimationFrame(takeFocus);
    };
    takeFocus();
    return () => {
      cancelAnimationFrame(frame);
      change(covers.filter((other) => other !== cover));
      const isFocusLost = document.activeElement === document.body || cover.contains(document.activeElement);
      if (isFocusLost && takesFocusBack(focusedBefore)) focusedBefore.focus({ preventScroll: true });
    };
  }, [isCovering]);
  return view;
};

/** Nothing to mark in a browser: `useCover` itself finds the elements below a cover. */
export const CoveredScreens: CoveredScreensType = ({ children }) => children;
