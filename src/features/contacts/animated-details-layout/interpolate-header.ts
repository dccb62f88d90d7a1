import { OVERSCROLL_REFERENCE_DISTANCE } from "./constants";

/** Values while the content is pulled down, at rest, and once the header is collapsed. */
export type HeaderStops = readonly [overscroll: number, rest: number, collapsed: number];

/** A size or position of the header at a scroll offset. It may grow beyond `overscroll`, but ends at `collapsed`. */
export function interpolateHeader(
  scrollY: number,
  collapseDistance: number,
  [overscroll, rest, collapsed]: HeaderStops,
): number {
  "worklet";
  if (scrollY < 0) return rest + (overscroll - rest) * (scrollY / OVERSCROLL_REFERENCE_DISTANCE);
  if (scrollY >= collapseDistance) return collapsed;
  return rest + (collapsed - rest) * (scrollY / collapseDistance);
}
