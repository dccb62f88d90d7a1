import type { Insets } from "#/src/platform/window";

const REFERENCE_WIDTH = 393;
const BASE_DIAMETER = 48;
const BASE_LOGO = 28;
const MAX_SCALE = 1.2;
const EDGE_MARGIN = 12;
/** Above the bottom inset: the tab bar stays free. */
const BOTTOM_CLEARANCE = 95;

interface Place {
  x: number;
  y: number;
}

interface Window {
  width: number;
  height: number;
  insets: Insets;
}

export function getBubbleBounds({ width, height, insets }: Window) {
  const scale = Math.min(width / REFERENCE_WIDTH, MAX_SCALE);
  const size = Math.round(BASE_DIAMETER * scale);
  return {
    size,
    logoSize: Math.round(BASE_LOGO * scale),
    width,
    topLimit: insets.top + EDGE_MARGIN,
    bottomLimit: height - size - insets.bottom - BOTTOM_CLEARANCE,
  };
}

type BubbleBounds = ReturnType<typeof getBubbleBounds>;

/** A negative place was never chosen. */
export const getRestingPlace = ({ x, y }: Place, { bottomLimit }: BubbleBounds): Place => ({
  x: x >= 0 ? x : EDGE_MARGIN,
  y: x >= 0 && y >= 0 ? y : bottomLimit,
});

/** Below a call's header, where it has no button. */
const CALL_HEADER_HEIGHT = 68;

export const getPlaceInCall = ({ width, size, topLimit }: BubbleBounds): Place => ({
  x: width - size - EDGE_MARGIN,
  y: topLimit + CALL_HEADER_HEIGHT,
});

/** Where a bubble that is let go comes to rest: at the nearer side. */
export function getSnapPlace({ x, y }: Place, { size, width, topLimit, bottomLimit }: BubbleBounds): Place {
  "worklet";
  return {
    x: x + size / 2 < width / 2 ? EDGE_MARGIN : width - size - EDGE_MARGIN,
    y: Math.max(topLimit, Math.min(y, bottomLimit)),
  };
}
