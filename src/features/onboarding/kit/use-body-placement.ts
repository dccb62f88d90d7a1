import { useState } from "react";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useCompactLayout } from "./layout-metrics";
import {
  type AnchorFrame,
  fitsWithSubtitle,
  getBodyOffset,
  getInputAnchorOffset,
  getKeyboardYield,
  type OnboardingBodyOffset,
} from "./shell-layout";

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
  const measured =
    rootHeight !== undefined && titleHeight !== undefined && subtitleHeight !== undefined && anchor;
  const fits =
    !measured ||
    fitsWithSubtitle(rootHeight - keyboardHeight, titleHeight + subtitleHeight, anchor, spacingFactor);
  const subtitleState = !mayDropSubtitle || (measured && fits) ? "shown" : measured ? "dropped" : "measuring";

  // The block's height follows from its parts at once, so the field stays in place when the subtitle goes.
  const shownSubtitleHeight = hasSubtitle && subtitleState !== "dropped" ? (subtitleHeight ?? 0) : 0;
  const blockHeight = titleHeight === undefined ? undefined : titleHeight + shownSubtitleHeight;

  const isPlaced = blockHeight !== undefined && anchor !== undefined;

  return {
    anchored,
    subtitleState,
    style: {
      paddingTop: !anchored
        ? getBodyOffset(bodyOffset, spacingFactor)
        : isPlaced
          ? getInputAnchorOffset(blockHeight, anchor.top, spacingFactor)
          : 0,
      opacity: !anchored || isPlaced ? 1 : 0,
    },
    keyboardYield:
      anchored && yields && isPlaced && rootHeight !== undefined
        ? getKeyboardYield(rootHeight, blockHeight, anchor, spacingFactor)
        : undefined,
    setRootHeight,
    setTitleHeight,
    setSubtitleHeight,
    setAnchor: (frame: AnchorFrame) =>
      setAnchor((known) => (known?.top === frame.top && known.height === frame.height ? known : frame)),
  } as const;
}
