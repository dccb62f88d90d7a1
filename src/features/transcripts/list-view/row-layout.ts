import type { TypographyDefinition } from "#/src/design-system/tokens/typography";

const ROW_MIN_HEIGHT = 66;
const ROW_VERTICAL_PADDING = 12;
const ROW_TEXT_VERTICAL_GAP = 2;
/** Both sides together. */
const ROW_HORIZONTAL_PADDING = 32;
const ROW_TEXT_START_PADDING = 8;
export const ROW_CHEVRON_SIZE = 20;
const ROW_CHEVRON_END_PADDING = 10;
export const ROW_SELECTION_CONTROL_SIZE = 20;
const ROW_SELECTION_SPACER = 8;
export const ROW_TITLE_MAX_FONT_SIZE = 32;
export const ROW_DATE_MAX_FONT_SIZE = 24;
const MAX_LINES = 2;
const ANDROID_TITLE_AVERAGE_CHARACTER_WIDTH = 0.3;
export const DIVIDER_HEIGHT = 1;
const SEGMENT_BLOCK_HEIGHT = 56;
const WRAPPER_TOP_PADDING = 8;
/** Both sides together. */
const WRAPPER_HORIZONTAL_PADDING = 32;
const LIST_CARD_TOP_GAP = 12;
const LIST_BOTTOM_GAP = 16;

type Typography = Pick<TypographyDefinition, "fontSize" | "lineHeight">;

interface RowLayout {
  fontScale: number;
  title: Typography;
  date: Typography;
  wrapperWidth: number;
  isSelecting: boolean;
  /** As a fraction of the title's font size. */
  characterWidth?: number;
}

const scaled = ({ fontSize, lineHeight }: Typography, scale: number, largest: number): Typography => {
  const size = Math.min(fontSize * scale, largest);
  return { fontSize: size, lineHeight: size * (lineHeight / fontSize) };
};

/** Tells each row's height by its title, without drawing it. */
export function createRowMeasure({
  characterWidth = ANDROID_TITLE_AVERAGE_CHARACTER_WIDTH,
  ...layout
}: RowLayout) {
  const scale = Math.max(layout.fontScale, 1);
  const title = scaled(layout.title, scale, ROW_TITLE_MAX_FONT_SIZE);
  const date = scaled(layout.date, scale, ROW_DATE_MAX_FONT_SIZE);
  const listWidth = Math.max(0, layout.wrapperWidth - WRAPPER_HORIZONTAL_PADDING);
  const textWidth = Math.max(
    0,
    listWidth -
      (ROW_HORIZONTAL_PADDING + ROW_TEXT_START_PADDING + ROW_CHEVRON_SIZE + ROW_CHEVRON_END_PADDING) -
      (layout.isSelecting ? ROW_SELECTION_CONTROL_SIZE + ROW_SELECTION_SPACER : 0),
  );

  const countLines = (text: string, { fontSize }: Typography): number => {
    if (textWidth === 0) return MAX_LINES;
    const lines = Math.ceil((text.length * fontSize * characterWidth) / textWidth);
    return Math.min(MAX_LINES, Math.max(1, lines));
  };
  /** Without its text, the date counts as one line. */
  const countRowLines = (titleText: string, dateText = "") => ({
    titleLines: countLines(titleText, title),
    dateLines: dateText ? countLines(dateText, date) : 1,
  });
  const getRowHeight = (titleText: string, dateText?: string): number => {
    const { titleLines, dateLines } = countRowLines(titleText, dateText);
    return Math.max(
      ROW_MIN_HEIGHT,
      2 * ROW_VERTICAL_PADDING +
        title.lineHeight * titleLines +
        ROW_TEXT_VERTICAL_GAP +
        date.lineHeight * dateLines,
    );
  };
  return { countRowLines, getRowHeight };
}

interface ListSpace {
  wrapperHeight: number;
  showsTabPicker: boolean;
}

/** As high as its rows, up to the room that the body leaves it. */
export function getListHeight(
  rowHeights: readonly number[],
  { wrapperHeight, showsTabPicker }: ListSpace,
): number {
  if (wrapperHeight === 0 || rowHeights.length === 0) return 0;
  const content =
    rowHeights.reduce((sum, height) => sum + height, 0) + (rowHeights.length - 1) * DIVIDER_HEIGHT;
  const taken =
    WRAPPER_TOP_PADDING + (showsTabPicker ? SEGMENT_BLOCK_HEIGHT : 0) + LIST_CARD_TOP_GAP + LIST_BOTTOM_GAP;
  return Math.min(content, Math.max(0, wrapperHeight - taken));
}
