const family = {
  ppMoriRegular: "PPMori-Regular",
  ppMoriSemibold: "PPMori-Semibold",
  ppMoriBlack: "PPMori-Black",
  interRegular: "Inter-Regular",
  interItalic: "Inter-Italic",
  interMedium: "Inter-Medium",
  interSemiBold: "Inter-SemiBold",
  interBold: "Inter-Bold",
} as const;

/** A family here holds a single face, so every weight stays regular: another would embolden the face again. */
const FACE_WEIGHT = "400";

const weight = {
  regular: { weight: FACE_WEIGHT },
  medium: { weight: FACE_WEIGHT },
  semibold: { weight: FACE_WEIGHT },
  black: { weight: FACE_WEIGHT },
} as const;

export interface TypographyDefinition {
  fontFamily: string;
  fontSize: number;
  lineHeight: number;
  lineHeightMultiplier: number;
  weight: typeof FACE_WEIGHT;
  letterSpacing: number;
  maxScale: number;
}

/** Every text may grow by as many px, so the sizes keep their order at the phone's largest font scale. */
const MOST_GROWTH = 12;

function style(
  face: keyof typeof family,
  fontSize: number,
  lineHeight: number,
  { letterSpacing = 0, maxScale = 1 + MOST_GROWTH / fontSize } = {},
): TypographyDefinition {
  return {
    fontFamily: family[face],
    fontSize,
    lineHeight,
    lineHeightMultiplier: lineHeight / fontSize,
    weight: FACE_WEIGHT,
    letterSpacing,
    maxScale,
  };
}

const tight = { letterSpacing: -0.4 };

export const typographyDefinitions = {
  largetitleNormal: style("interRegular", 34, 42, tight),
  title1Normal: style("interRegular", 28, 36, tight),
  title1High: style("interSemiBold", 28, 36, tight),
  title2Normal: style("interRegular", 24, 32, tight),
  title2High: style("interSemiBold", 24, 32, tight),
  title3Normal: style("interRegular", 20, 28),
  title3High: style("interSemiBold", 20, 28),
  headlineNormal: style("interRegular", 18, 24),
  headlineHigh: style("interSemiBold", 18, 24),
  body1Normal: style("interRegular", 18, 26),
  body1High: style("interSemiBold", 18, 26),
  body1Italic: style("interItalic", 18, 26),
  body2Normal: style("interRegular", 16, 20),
  body2High: style("interSemiBold", 16, 20),
  subheadingNormal: style("interRegular", 15, 20),
  subheadingHigh: style("interSemiBold", 15, 20),
  bodySmNormal: style("interRegular", 14, 20),
  footnoteNormal: style("interRegular", 14, 18),
  footnoteHigh: style("interSemiBold", 14, 18),
  caption1Normal: style("interRegular", 13, 18),
  caption1High: style("interSemiBold", 13, 18),
  caption2Normal: style("interRegular", 12, 16),
  caption2High: style("interSemiBold", 12, 16),
  bodyXxsHigh: style("interSemiBold", 11, 14),

  ppmoriDisplayNormal: style("ppMoriRegular", 40, 48, tight),
  ppmoriWelcomeTitle: style("ppMoriSemibold", 36, 42, { letterSpacing: -1 }),
  ppmoriLargetitleHigh: style("ppMoriSemibold", 34, 40, tight),
  ppmoriHeadingTitle: style("ppMoriSemibold", 32, 38, tight),
  ppmoriTitle1High: style("ppMoriSemibold", 28, 34, tight),
  ppmoriHeading2Normal: style("ppMoriRegular", 26, 32, tight),
  ppmoriHeading2High: style("ppMoriSemibold", 26, 32, tight),
  ppmoriTitle2Normal: style("ppMoriRegular", 24, 30, tight),
  ppmoriTitle2High: style("ppMoriSemibold", 24, 30, tight),
  ppmoriTitleNormal: style("ppMoriRegular", 20, 26),
  ppmoriTitleHigh: style("ppMoriSemibold", 20, 26),
  ppmoriSubheadingNormal: style("ppMoriRegular", 18, 24),
  ppmoriSubheadingHigh: style("ppMoriSemibold", 18, 24),
  ppmoriSubheadingRelaxed: style("ppMoriRegular", 18, 28),
  ppmoriBody1Normal: style("ppMoriRegular", 18, 24),
  ppmoriBody1High: style("ppMoriSemibold", 18, 24),
  ppmoriBody2Normal: style("ppMoriRegular", 16, 20),
  ppmoriBody2High: style("ppMoriSemibold", 16, 20),
  ppmoriCaptionHigh: style("ppMoriSemibold", 13, 16),
  // Initials sit in a circle of fixed size.
  ppmoriAvatarInitials: style("ppMoriSemibold", 64, 72, { maxScale: 1 }),
} satisfies Record<string, TypographyDefinition>;

export type TypographyVariant = keyof typeof typographyDefinitions;

export const typography = { ...typographyDefinitions, raw: { family, weight } };
export type Typography = Record<TypographyVariant, TypographyDefinition> & {
  raw: {
    family: Record<keyof typeof family, string>;
    weight: Record<keyof typeof weight, { weight: typeof FACE_WEIGHT }>;
  };
};

/** "body2Normal" is written "text-body2-normal" as a class. */
export const typographyClass = (variant: TypographyVariant) =>
  `text-${variant.replace(/[A-Z]/g, (letter) => `-${letter.toLowerCase()}`)}`;
