/** Written by scripts/icon-font.mts. */
export const FONT_DIGEST = "f2e0e80ff6f7927fd49cedb566e8ebf84a61cb9ea1cd67c555136faf48996dc2";
