/** The diameter of a large avatar. */
export const AVATAR_SIZE_EXPANDED = 170;
export const AVATAR_SCALE_COLLAPSED = 40 / AVATAR_SIZE_EXPANDED;

/** The scroll offset, with the content pulled down, at which the header has its overscroll sizes. */
export const OVERSCROLL_REFERENCE_DISTANCE = -120;
export const OVERSCROLL_REFERENCE_SCALE = 1.18;

export const NATIVE_HEADER_CLEARANCE = 44;
export const AVATAR_TOP_OFFSET = 44;
export const AVATAR_OVERSCROLL_TOP_OFFSET = 62;
export const IDENTITY_VERTICAL_GAP = 12;

export const TITLE_FONT_SIZE_EXPANDED = 22;
export const TITLE_FONT_SIZE_COLLAPSED = 16;
export const TITLE_MINIMUM_FONT_SCALE = TITLE_FONT_SIZE_COLLAPSED / TITLE_FONT_SIZE_EXPANDED;
export const TITLE_LINE_HEIGHT_EXPANDED = 28;
export const TITLE_LINE_HEIGHT_COLLAPSED = 20;

export const SUBTITLE_FONT_SIZE_EXPANDED = 16;
export const SUBTITLE_FONT_SIZE_COLLAPSED = 12;
export const SUBTITLE_LINE_HEIGHT_EXPANDED = 20;
export const SUBTITLE_LINE_HEIGHT_COLLAPSED = 16;
export const SUBTITLE_HEIGHT_EXPANDED = 28;
export const SUBTITLE_HEIGHT_COLLAPSED = 24;

/** Just below the avatar, at rest and while the content is pulled down. */
export const TITLE_TOP_OFFSET = AVATAR_TOP_OFFSET + AVATAR_SIZE_EXPANDED + IDENTITY_VERTICAL_GAP;
export const TITLE_OVERSCROLL_TOP_OFFSET =
  AVATAR_OVERSCROLL_TOP_OFFSET + AVATAR_SIZE_EXPANDED * OVERSCROLL_REFERENCE_SCALE + IDENTITY_VERTICAL_GAP;
export const COMPACT_TITLE_TOP_OFFSET = 44;
export const COMPACT_SUBTITLE_TOP_OFFSET = 68;

export const CONTENT_TOP_GAP = 48;
export const IS_IOS = false;

/** The largest font scales that the header follows; a collapsed header has less room. */
export const MAX_FONT_SCALE_EXPANDED = 1.6;
export const MAX_FONT_SCALE_COLLAPSED = 1.2;
