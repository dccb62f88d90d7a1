import { typography } from "#/src/design-system/tokens/typography";

const { family } = typography.raw;

/** A family holds a single face, so the family alone tells the weight. */
export function getLiveTranscribeFontFamilyKey(fontWeight: string): keyof typeof family {
  if (fontWeight === "400") return "ppMoriRegular";
  return ["700", "800", "900"].includes(fontWeight) ? "ppMoriBlack" : "ppMoriSemibold";
}

export const getTranscriptTextStyle = (fontSize: number, fontWeight: string) => ({
  fontSize,
  lineHeight: fontSize * typography.body2Normal.lineHeightMultiplier,
  fontFamily: family[getLiveTranscribeFontFamilyKey(fontWeight)],
});
