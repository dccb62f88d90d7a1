import type { LayoutRectangle } from "react-native";

export interface PopoverGeometry {
  /** The least distance kept from the sides of the host. */
  margin: number;
  maxContentWidth: number;
  /** The side of the square that, turned by 45 degrees, is the arrow. */
  pointerSize: number;
  pointerTipToContentTop: number;
}

const ARROW_FROM_LEFT = 24;
const ARROW_FROM_RIGHT = 40;

const clamp = (value: number, least: number, most: number) =>
  Math.min(Math.max(value, least), Math.max(least, most));

/** Centred under the trigger as far as the sides of the host allow; never above it. */
export function placePopover(
  anchor: LayoutRectangle,
  { margin, maxContentWidth, pointerSize, pointerTipToContentTop }: PopoverGeometry,
  hostWidth: number,
  measuredWidth?: number,
) {
  const maxWidth = Math.min(maxContentWidth, Math.max(1, hostWidth - 2 * margin));
  const width = measuredWidth ?? maxWidth;
  const center = anchor.x + anchor.width / 2;
  const left = clamp(center - width / 2, margin, hostWidth - width - margin);
  return {
    maxWidth,
    left,
    top: anchor.y + anchor.height + pointerTipToContentTop,
    arrowLeft: clamp(center - left - pointerSize / 2, ARROW_FROM_LEFT, width - ARROW_FROM_RIGHT),
    arrowTop: -(pointerSize / 2 - 2),
  };
}
