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

/** A body is unseen until it is known where it belongs. */
export interface BodyStyle {
  paddingTop: number;
  opacity: number;
}

interface BodyPlacementOptions {
  bodyOffset: OnboardingBodyOffset;
  hasSubtitle: boolean;
  /** Where both don't fit above the keyboard, the field goes before the subtitle. */
  dropsSubtitle: boolean;
  /** The field makes way for the keyboard. */
  yields: boolean;
}

/** Where a step's body stands below its title. An anchored field keeps its place, whatever goes above it. */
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

  // The block's height follows from its parts at once, so the field stays in place when the subtitle goes.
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
