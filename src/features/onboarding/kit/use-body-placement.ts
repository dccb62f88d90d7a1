import { useState } from "react";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useCompactLayout } from "./layout-metrics";
import {
  type AnchorFrame,
  fitsWithSubtitle,
  getBodyOffset,
  getInputAnchorOffset,
  getKeyboardYield,
  type KeyboardYield,
  type OnboardingBodyOffset,
} from "./shell-layout";

/** `opacity` is 0 until the body's place is known. */
export interface BodyStyle {
  paddingTop: number;
  opacity: number;
}

interface BodyPlacementOptions {
  bodyOffset: OnboardingBodyOffset;
  hasSubtitle: boolean;
  /** Whether to hide the subtitle if it and the field don't both fit above the keyboard. */
  dropsSubtitle: boolean;
  /** Whether the field moves up if the keyboard would cover it. */
  yields: boolean;
}

/** Computes the place of a step's body. An anchored field keeps its place when the subtitle above it is hidden. */
export function useBodyPlacement({ bodyOffset, hasSubtitle, dropsSubtitle, yields }: BodyPlacementOptions) {
  const { spacingFactor } = useCompactLayout();
  const keyboardHeight = useKeyboardHeight();
  const [rootHeight, setRootHeight] = useState<number>();
  const [titleHeight, setTitleHeight] = useState<number>();
  const [subtitleHeight, setSubtitleHeight] = useState<number>();
  const [anchor, setAnchor] = useState<AnchorFrame>();

  const anchored = bodyOffset === "inputAnchor";
  const mayDropSubtitle = anchored && dropsSubtitle && keyboardHeight > 0 && hasSubtitle;

  function getSubtitleState() {
    if (!mayDropSubtitle) return "shown";
    if (rootHeight === undefined || titleHeight === undefined || subtitleHeight === undefined || !anchor)
      return "measuring";
    const room = rootHeight - keyboardHeight;
    return fitsWithSubtitle(room, titleHeight + subtitleHeight, anchor, spacingFactor) ? "shown" : "dropped";
  }
  const subtitleState = getSubtitleState();

  // Added up here and not measured, so that the field doesn't move for a moment when the subtitle is hidden.
  const shownSubtitleHeight = hasSubtitle && subtitleState !== "dropped" ? (subtitleHeight ?? 0) : 0;
  const blockHeight = titleHeight === undefined ? undefined : titleHeight + shownSubtitleHeight;

  function place(): { style: BodyStyle; keyboardYield?: KeyboardYield } {
    if (bodyOffset !== "inputAnchor")
      return { style: { paddingTop: getBodyOffset(bodyOffset, spacingFactor), opacity: 1 } };
    if (blockHeight === undefined || !anchor) return { style: { paddingTop: 0, opacity: 0 } };
    return {
      style: { paddingTop: getInputAnchorOffset(blockHeight, anchor.top, spacingFactor), opacity: 1 },
      keyboardYield:
        yields && rootHeight !== undefined
          ? getKeyboardYield(rootHeight, blockHeight, anchor, spacingFactor)
          : undefined,
    };
  }

  return {
    anchored,
    subtitleState,
    ...place(),
    setRootHeight,
    setTitleHeight,
    setSubtitleHeight,
    setAnchor: (frame: AnchorFrame) =>
      setAnchor((known) => (known?.top === frame.top && known.height === frame.height ? known : frame)),
  } as const;
}
