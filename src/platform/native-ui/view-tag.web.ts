import type { RefObject } from "react";
import type { TextInput } from "react-native";
import type { ViewTag } from "./contract";

let lastTag = 0;

/** A page's elements have no tags of their own: each input is given one when first asked for it. */
export function getViewTag(input: RefObject<TextInput | null>): ViewTag | null {
  const element = input.current as unknown as HTMLElement | null;
  if (!element) return null;
  element.dataset.viewTag ??= String(++lastTag);
  return Number(element.dataset.viewTag);
}

export const findInput = (viewTag: ViewTag) =>
  document.querySelector<HTMLElement>(`[data-view-tag="${viewTag}"]`);
