/*
 * Holds the measurements, durations and default carriers that the call forwarding picker is built
 * from. Several spacings are used twice, once as a style on the rendered header or scroll content
 * and once in the sums of geometry.ts that work out where the focused field goes. Those two uses
 * have to agree, so a spacing is changed here and not at either place.
 */
import type { CallForwardingCarrierOption } from "#/src/services/call-forwarding/carrier-options";

export const SCREEN_TOP_PADDING = 0;
export const MODAL_HEADER_CONTENT_TOP_PADDING = 104;
export const BIG_TITLE_TOP_MARGIN = 24;
export const SMALL_TITLE_TOP_MARGIN = 16;
export const SUBTITLE_TOP_MARGIN = 8;
export const BACK_BUTTON_TOP_MARGIN = 24;
export const BACK_BUTTON_BOTTOM_MARGIN = 12;
/** Room for the back button and the title, which grows with the phone's letters. */
export const BACK_BUTTON_TITLE_ALIGNMENT_OFFSET = 56;
/**
 * Added to the 56 above in proportion to the font scale: at scale 2 half of it counts, so the
 * offset is 56 + 44 = 100.
 */
export const BACK_BUTTON_MAX_FONT_SCALE_ALIGNMENT_OFFSET = 88;
/**
 * From this scale on the offset stops growing. It must stay above 1, because geometry.ts divides
 * by this value minus 1.
 */
export const BACK_BUTTON_ALIGNMENT_MAX_FONT_SCALE = 3;
export const LABEL_BOTTOM_MARGIN = 12;
export const FEATURED_CARRIERS_INPUT_TOP_MARGIN = 12;
export const SUGGESTIONS_TOP_MARGIN = 12;
export const SUGGESTIONS_KEYBOARD_BOTTOM_GAP = 8;
export const SUGGESTIONS_SCREEN_OVERLAY_HORIZONTAL_INSET = 24;
export const SUGGESTIONS_SCREEN_OVERLAY_LAYER = 20;
export const SUGGESTION_ROW_HEIGHT = 44;
export const SEARCH_FOCUS_ANIMATION_DURATION = 300;
export const SUGGESTIONS_FADE_IN_DURATION = 140;
/** The part of the picker's top that the focused field needn't make up for. */
export const MODAL_HEADER_FOCUS_TRANSLATION_OFFSET = 136;
export const ANDROID_FOCUSED_INPUT_STACK_LIFT = 64;
export const FOCUSED_ICON_TRANSLATE_Y = -101;
export const FOCUSED_TITLE_TRANSLATE_Y = -74;
export const SCROLL_TO_END_TIMEOUT = 100;
/** How far label and field move towards each other once a carrier is chosen. */
export const SELECTED_SHIFT = 56;

export const CALL_FORWARDING_TEXT_MAX_FONT_SIZE = {
  title: 32,
  focusedTitle: 20,
  subtitle: 24,
  carrierPrompt: 20,
  carrierChipLabel: 24,
  focusedBackLabel: 20,
  ctaLabel: 32,
} as const;

export const DEFAULT_FEATURED_CARRIERS: CallForwardingCarrierOption[] = [
  { id: "verizon", name: "Verizon" },
  { id: "att", name: "AT&T" },
  { id: "tmobile", name: "T-Mobile" },
  { id: "metro", name: "Metro" },
  { id: "boost", name: "Boost" },
  { id: "cricket", name: "Cricket" },
];

/**
 * The featured carriers appear again with the same ids, since by default the suggestions come from
 * this list alone. The picker merges both lists by id, so a carrier with two different ids would
 * count as two.
 */
export const DEFAULT_SEARCH_CARRIERS: CallForwardingCarrierOption[] = [
  { id: "spectrum", name: "Spectrum" },
  { id: "xfinity-mobile", name: "Xfinity Mobile" },
  { id: "google-fi", name: "Google Fi" },
  { id: "visible", name: "Visible" },
  { id: "att", name: "AT&T" },
  { id: "verizon", name: "Verizon" },
  { id: "tmobile", name: "T-Mobile" },
  { id: "metro", name: "Metro" },
  { id: "boost", name: "Boost" },
  { id: "cricket", name: "Cricket" },
  { id: "mint-mobile", name: "Mint Mobile" },
  { id: "us-mobile", name: "US Mobile" },
  { id: "consumer-cellular", name: "Consumer Cellular" },
  { id: "straight-talk", name: "Straight Talk" },
  { id: "tracfone", name: "Tracfone" },
  { id: "simple-mobile", name: "Simple Mobile" },
  { id: "total-wireless", name: "Total Wireless" },
  { id: "red-pocket", name: "Red Pocket" },
  { id: "ting", name: "Ting" },
  { id: "ultra-mobile", name: "Ultra Mobile" },
  { id: "h2o-wireless", name: "H2O Wireless" },
  { id: "page-plus", name: "Page Plus" },
];
