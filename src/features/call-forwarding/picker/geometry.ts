/*
 * Works out vertical positions and free heights for the carrier search from measured heights,
 * insets and animation progress. The functions keep no state, and each carries the "worklet"
 * directive, which lets Reanimated run it on the UI thread; a function they call there has to be a
 * worklet too. Upward movement is negative, and the sums repeat the margins that the header and
 * the layout render with.
 */
import {
  ANDROID_FOCUSED_INPUT_STACK_LIFT,
  BACK_BUTTON_ALIGNMENT_MAX_FONT_SCALE,
  BACK_BUTTON_BOTTOM_MARGIN,
  BACK_BUTTON_MAX_FONT_SCALE_ALIGNMENT_OFFSET,
  BACK_BUTTON_TITLE_ALIGNMENT_OFFSET,
  BACK_BUTTON_TOP_MARGIN,
  BIG_TITLE_TOP_MARGIN,
  FOCUSED_TITLE_TRANSLATE_Y,
  LABEL_BOTTOM_MARGIN,
  MODAL_HEADER_CONTENT_TOP_PADDING,
  MODAL_HEADER_FOCUS_TRANSLATION_OFFSET,
  SCREEN_TOP_PADDING,
  SELECTED_SHIFT,
  SMALL_TITLE_TOP_MARGIN,
  SUBTITLE_TOP_MARGIN,
} from "./constants";

const COMPACT_WINDOW_HEIGHT = 700;

export function isCompactCallForwardingFocusedLayout(platformOS: string, windowHeight: number): boolean {
  "worklet";
  // On iOS a height of 699 is compact and 700 is not; other platforms are never compact.
  return platformOS === "ios" && windowHeight < COMPACT_WINDOW_HEIGHT;
}

interface HeaderHeights {
  isCompactLayout: boolean;
  iconHeight: number;
  scaledIconHeight: number;
  bigTitleHeight: number;
  smallTitleHeight: number;
  subtitleHeight: number;
}

/** How much of the header's height is free while the field has the focus. */
export function calculateFocusedInputHeaderTranslate(heights: HeaderHeights): number {
  "worklet";
  const { bigTitleHeight, subtitleHeight } = heights;
  // The small title takes over from the big one, so its margin and height are deducted. An icon
  // scaled from 70 to 35, titles of 40 and 24 and a subtitle of 48 give 35 + 24 + 40 - 16 - 24 +
  // 48 = 107.
  const regular =
    heights.scaledIconHeight +
    BIG_TITLE_TOP_MARGIN +
    bigTitleHeight -
    SMALL_TITLE_TOP_MARGIN -
    heights.smallTitleHeight +
    subtitleHeight;
  if (!heights.isCompactLayout) return regular;
  const whole =
    heights.iconHeight + BIG_TITLE_TOP_MARGIN + bigTitleHeight + SUBTITLE_TOP_MARGIN + subtitleHeight;
  // A compact layout can't gain more than the whole unscaled header, which is 190 with the same
  // heights.
  return Math.min(regular, whole);
}

interface FieldPlace {
  focusAnimationProgress: number;
  selectCarrierAnimationProgress: number;
  targetHeaderTranslateY: number;
  selectCarrierTopOffset: number;
  chipsContainerHeight: number;
  backButtonHeight: number;
  fontScale: number;
  appliesAndroidFocusedInputStackLift: boolean;
}

/** Where the search field stands, seen from its place in the column. */
export function calculateFocusedInputContainerTranslateY(place: FieldPlace): number {
  "worklet";
  const { focusAnimationProgress: focus, selectCarrierAnimationProgress: selected } = place;
  // Only the part beyond 136 counts: an offset of 300 adds 164, one of 100 adds nothing.
  const topExcess = Math.max(place.selectCarrierTopOffset - MODAL_HEADER_FOCUS_TRANSLATION_OFFSET, 0);
  const lift = place.appliesAndroidFocusedInputStackLift ? ANDROID_FOCUSED_INPUT_STACK_LIFT : 0;
  // Runs from 0 at scale 1 to 1 at scale 3; the clamp below holds smaller and larger letters to
  // that range.
  const growth = (place.fontScale - 1) / (BACK_BUTTON_ALIGNMENT_MAX_FONT_SCALE - 1);
  const alignment =
    BACK_BUTTON_TITLE_ALIGNMENT_OFFSET +
    BACK_BUTTON_MAX_FONT_SCALE_ALIGNMENT_OFFSET * Math.min(Math.max(growth, 0), 1);
  const focused =
    -place.targetHeaderTranslateY -
    topExcess -
    LABEL_BOTTOM_MARGIN -
    place.chipsContainerHeight +
    BACK_BUTTON_BOTTOM_MARGIN -
    lift +
    place.backButtonHeight +
    BACK_BUTTON_TOP_MARGIN +
    alignment;
  // The two shifts trade places: halfway into focus with a carrier selected, half of the focused
  // distance and 28 of the 56 apply, and at full focus the selection no longer matters.
  return focus * focused - SELECTED_SHIFT * selected * (1 - focus);
}

interface FocusedHeader {
  iconHeight: number;
  smallTitleHeight: number;
  backButtonHeight: number;
}

/** The highest place for the focused field: below the title and the back button, however large their letters are. */
export function calculateHighestFieldTop({
  iconHeight,
  smallTitleHeight,
  backButtonHeight,
}: FocusedHeader): number {
  "worklet";
  const titleTop =
    SCREEN_TOP_PADDING +
    MODAL_HEADER_CONTENT_TOP_PADDING +
    iconHeight +
    SMALL_TITLE_TOP_MARGIN +
    FOCUSED_TITLE_TRANSLATE_Y;
  // An icon of 70 puts the title at 116; a title of 24 and a back button of 40 then make the limit
  // 116 + 24 + 40 + 24 = 204.
  return titleTop + smallTitleHeight + backButtonHeight + 2 * BACK_BUTTON_BOTTOM_MARGIN;
}

export function calculateCarrierSuggestionsKeyboardBottomGap({
  isCompactLayout,
  baseGap,
}: {
  isCompactLayout: boolean;
  baseGap: number;
}): number {
  "worklet";
  return isCompactLayout ? 2 * baseGap : baseGap;
}

interface SuggestionsRoom {
  windowHeight: number;
  keyboardInset: number;
  modalTopInset: number;
  inputPageY: number;
  inputHeight: number;
  inputTranslateY: number;
  topMargin: number;
  keyboardBottomGap: number;
}

/** The room between the field and the keyboard. */
export function calculateCarrierSuggestionsLayout(room: SuggestionsRoom) {
  "worklet";
  const top = room.inputPageY + room.inputTranslateY + room.inputHeight + room.topMargin;
  const free = room.windowHeight - room.keyboardInset - room.modalTopInset - top - room.keyboardBottomGap;
  // A tall keyboard can leave less than nothing, and a negative height is no use to a view.
  const availableHeight = Math.max(free, 0);
  return {
    availableHeight,
    screenOverlayAvailableHeight: availableHeight,
    screenOverlayTop: top,
    translateY: room.inputHeight,
  };
}
