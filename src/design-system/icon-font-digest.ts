export const FONT_DIGEST = "";
