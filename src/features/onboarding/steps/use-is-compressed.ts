import { useFontScale, useWindowSize } from "#/src/platform/window";
import {
  COMPACT_LAYOUT_COMPRESSED_THRESHOLD,
  COMPACT_LAYOUT_REFERENCE_HEIGHT,
  useCompactLayout,
} from "../kit";

/** In letters of ordinary size: a lower screen is short of room also for who only reads. */
const ROOM_TO_READ = 360;

/** Who types on a low screen or among large texts has little room left. */
export function useIsCompressed(isTyping: boolean): boolean {
  const { spacingFactor } = useCompactLayout();
  const { height } = useWindowSize();
  const fontScale = useFontScale();
  const isLow =
    spacingFactor < COMPACT_LAYOUT_COMPRESSED_THRESHOLD || height <= COMPACT_LAYOUT_REFERENCE_HEIGHT;
  return (isTyping && isLow) || height / fontScale < ROOM_TO_READ;
}
