import { useWindowSize } from "#/src/platform/window";
import {
  COMPACT_LAYOUT_COMPRESSED_THRESHOLD,
  COMPACT_LAYOUT_REFERENCE_HEIGHT,
  useCompactLayout,
} from "../kit";

/** Who types on a low screen or among large texts has little room left. */
export function useIsCramped(isTyping: boolean): boolean {
  const { spacingFactor } = useCompactLayout();
  const { height } = useWindowSize();
  return (
    isTyping &&
    (spacingFactor < COMPACT_LAYOUT_COMPRESSED_THRESHOLD || height <= COMPACT_LAYOUT_REFERENCE_HEIGHT)
  );
}
