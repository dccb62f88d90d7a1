import { TAB_BAR_HEIGHT } from "#/src/foundation/insets";

const LIST_HEADER_HEIGHT = 96;
const ROW_HEIGHT = 66;
/** The height of the footer with three and with two suggested contacts. */
const FOOTERS = [
  { suggestions: 3, height: 379 },
  { suggestions: 2, height: 330 },
] as const;

interface Room {
  rowCount: number;
  windowHeight: number;
  topInset: number;
  bottomInset: number;
  reservedBottomInset: number;
}

/** How many suggested contacts have room below a short call history. The footer is hidden for 0. */
export function countFittingSuggestions(room: Room): number {
  const { rowCount, windowHeight, topInset, bottomInset, reservedBottomInset } = room;
  const available =
    windowHeight - LIST_HEADER_HEIGHT - topInset - TAB_BAR_HEIGHT - bottomInset - reservedBottomInset;
  const footer = FOOTERS.find(({ height }) => rowCount * ROW_HEIGHT + height <= available);
  return footer?.suggestions ?? 0;
}
