import { createContext, type ReactNode, use } from "react";
import { ProviderMissingError } from "#/packages/core/provider-missing-error";
import { getNativeTabsBottomInset, getNativeTabsTopInset } from "#/src/foundation/insets";
import { getInitialInsets, useFontScale, useInsets, useWindowSize } from "#/src/platform/window";

interface DialerDimensions {
  /** The side of every key, of the call button and of the delete button. */
  buttonSize: number;
  /** Not yet multiplied by the font scale; nor is `subtitleSize`. */
  digitSize: number;
  subtitleSize: number;
  fontScale: number;
  iconSize: number;
  deleteIconSize: number;
  rowGap: number;
  columnGap: number;
  /** The height of the dialled number's area above the keypad. */
  valueContainerHeight: number;
  /** Under the keypad, the tab bar included. */
  bottomPadding: number;
  topInset: number;
}

export const MIN_HORIZONTAL_PADDING = 52;
/** The font sizes on a button of the largest size. */
export const DIGIT_FONT_SIZE = 36;
export const SUBTITLE_FONT_SIZE = 11;

const ICON_SIZE = 40;
const BUTTON = { min: 48, max: 80 };
const ROW_GAP = { min: 8, max: 16 };
const COLUMN_GAP = { min: 12, max: 20 };
const BUTTON_ROWS = 5;
const BUTTON_COLUMNS = 3;
const VALUE_HEIGHT_SHARE = 0.18;
const MIN_GAP_BELOW = 8;
const GAP_BELOW = 56;
/** Tall windows lift the keypad, so that the thumb needn't bend to its lowest row. */
const TALL_WINDOW = { from: 844, to: 932, bonus: 44 };

const clamp = (value: number, least: number, most: number) => Math.max(least, Math.min(value, most));
const grow = ({ min, max }: { min: number; max: number }, growth: number) =>
  Math.round(min + (max - min) * growth);

interface RoomForDialer {
  width: number;
  height: number;
  fontScale: number;
  topInset: number;
  /** With the tab bar. */
  bottomInset: number;
}

export function getDialerDimensions({
  width,
  height,
  fontScale,
  topInset,
  bottomInset,
}: RoomForDialer): DialerDimensions {
  const valueContainerHeight = Math.round(height * VALUE_HEIGHT_SHARE);
  const keypadRoom = height - topInset - valueContainerHeight;
  const rowGaps = (BUTTON_ROWS - 1) * ROW_GAP.min;
  const spareHeight = keypadRoom - bottomInset - BUTTON_ROWS * BUTTON.min - rowGaps;
  const tallness = clamp((height - TALL_WINDOW.from) / (TALL_WINDOW.to - TALL_WINDOW.from), 0, 1);
  const bottomPadding =
    bottomInset + Math.max(MIN_GAP_BELOW, Math.min(GAP_BELOW + TALL_WINDOW.bonus * tallness, spareHeight));

  const columnGaps = (BUTTON_COLUMNS - 1) * COLUMN_GAP.min;
  const widest = (width - 2 * MIN_HORIZONTAL_PADDING - columnGaps) / BUTTON_COLUMNS;
  const highest = (keypadRoom - bottomPadding - rowGaps) / BUTTON_ROWS;
  const buttonSize = Math.round(clamp(Math.min(widest, highest), BUTTON.min, BUTTON.max));
  const scale = buttonSize / BUTTON.max;
  const growth = (buttonSize - BUTTON.min) / (BUTTON.max - BUTTON.min);

  return {
    buttonSize,
    digitSize: DIGIT_FONT_SIZE * scale,
    subtitleSize: SUBTITLE_FONT_SIZE * scale,
    fontScale,
    iconSize: Math.round(ICON_SIZE * scale),
    deleteIconSize: Math.round(ICON_SIZE * scale),
    rowGap: grow(ROW_GAP, growth),
    columnGap: grow(COLUMN_GAP, growth),
    valueContainerHeight,
    bottomPadding,
    topInset,
  };
}

const DialerDimensionsContext = createContext<DialerDimensions | undefined>(undefined);

export function DialerDimensionsProvider({ children }: { children?: ReactNode }) {
  const window = useWindowSize();
  const fontScale = useFontScale();
  const insets = useInsets();
  const initialInsets = getInitialInsets();
  const dimensions = getDialerDimensions({
    ...window,
    fontScale,
    topInset: getNativeTabsTopInset({
      liveTopInset: insets.top,
      fallbackTopInset: initialInsets?.top,
      includeAndroidStatusBarFallback: true,
    }),
    bottomInset: getNativeTabsBottomInset({
      liveBottomInset: insets.bottom,
      fallbackBottomInset: initialInsets?.bottom,
      includeAndroidTabBar: true,
    }),
  });
  return <DialerDimensionsContext value={dimensions}>{children}</DialerDimensionsContext>;
}

export function useDialerDimensions(): DialerDimensions {
  const dimensions = use(DialerDimensionsContext);
  if (!dimensions) throw new ProviderMissingError("DialerDimensionsProvider");
  return dimensions;
}
