const FIRST_CODE_POINT = 0xe900;

/** The product's name as a drawing: its mark, then its letters. */
export const WORDMARK_GLYPH_MAP = {
  font: { f: "MavuWordmark", u: 1024, s: FIRST_CODE_POINT },
  icons: {
    "mavu-wordmark": [
      3141,
      [
        [FIRST_CODE_POINT, "#FF8B2B"],
        [FIRST_CODE_POINT + 1, "white"],
      ],
    ],
  },
} as const;
