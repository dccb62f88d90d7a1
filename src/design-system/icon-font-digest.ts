/** Written by scripts/icon-font.mts. */
export const FONT_DIGEST = "17b3c84e3712e84c035a25cdd2435c3ce54be730ecd79e2599acb0b5203e1446";
