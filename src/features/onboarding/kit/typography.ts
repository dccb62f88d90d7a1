/*
 * Works out font sizes and line heights for onboarding texts, so that large phone font scales and
 * small windows don't break the layout. Presets hold each text's base size and its caps. The
 * `get...` functions pick a preset, lower its caps in small windows where needed, and pass it to
 * `buildTextProps`, which applies the font scale. The hooks at the end feed the same functions
 * with the live font scale and window factor. The inline error and trust banner helpers stand
 * apart and return single numbers.
 */
import type { TextStyle } from "react-native";
import { getCappedTextStyle } from "#/src/design-system/text";
import { useFontScale } from "#/src/platform/window";
import { compactValue, useCompactLayout } from "./layout-metrics";

/** The largest size in px that the phone's font scale may give each text. */
export const ONBOARDING_FONT_CAPS = {
  screenTitle: 34,
  screenSubtitle: 20,
  topBarTitle: 16,
  addressScreenSubtitle: 20,
  addressScreenFieldLabel: 20,
  addressScreenLocationLink: 22,
  addressScreenPrimaryCtaLabel: 18,
  addressLookupFeedbackTitle: 24,
  addressLookupFeedbackMessage: 18,
  trustExitModalTitle: 24,
  trustExitModalBody: 22,
  trustExitModalCtaLabel: 24,
  primaryCtaLabel: 24,
  secondaryCtaLabel: 18,
  inputFieldText: 24,
  inlineError: 18,
  didntReceiveCode: 20,
  resendCta: 24,
  selectionCardTitle: 24,
  selectionCardSubtitle: 18,
  attributionCardLabel: 20,
  consentStatementHeading: 24,
  consentStatementItem: 24,
  consentSignatureLabel: 22,
  skipForNow: 24,
  welcomeLegalFooter: 12,
  trustBanner: 18,
  ssnDisclaimer: 16,
} as const;

/**
 * Base values apply at font scale 1, and the max values limit what a larger scale can make of
 * them.
 */
interface TextPreset {
  baseFontSize: number;
  baseLineHeight: number;
  maxFontSize: number;
  maxLineHeight: number;
}

/**
 * Four plain numbers in a row, so order matters: base size, base line height, then the two caps in
 * the same order.
 */
const preset = (
  baseFontSize: number,
  baseLineHeight: number,
  maxFontSize: number,
  maxLineHeight: number,
): TextPreset => ({ baseFontSize, baseLineHeight, maxFontSize, maxLineHeight });

const caps = ONBOARDING_FONT_CAPS;

/**
 * `satisfies` checks each entry but keeps the exact keys, which `buildTextProps` uses to accept
 * known preset names only.
 */
const ONBOARDING_TEXT_PRESETS = {
  screenTitle: preset(32, 36.8, caps.screenTitle, 39),
  compactTitle: preset(20, 25, 24, 30),
  screenSubtitle: preset(16, 24, caps.screenSubtitle, 26),
  primaryCtaLabel: preset(17, 23, caps.primaryCtaLabel, 28),
  addressPrimaryCtaLabel: preset(17, 23, caps.addressScreenPrimaryCtaLabel, 28),
  skipForNowCtaLabel: preset(18, 22, caps.skipForNow, 28),
  selectionCardDefaultTitle: preset(18, 22, caps.selectionCardTitle, 26),
  selectionCardCompactTitle: preset(16, 24, caps.selectionCardTitle, 24),
  selectionCardSubtitle: preset(16, 24, caps.selectionCardSubtitle, 24),
  consentStatementHeading: preset(15, 20, caps.consentStatementHeading, 28),
  consentStatementItem: preset(14, 23, caps.consentStatementItem, 30),
} as const satisfies Record<string, TextPreset>;

/** For a text whose size already includes the phone's font scale. */
export interface OnboardingTextProps {
  /**
   * Must stay false: the size in `style` is already scaled, and the phone would otherwise scale it
   * a second time.
   */
  allowFontScaling: false;
  maxFontSize: number;
  style: TextStyle;
}

/**
 * Turns a preset into finished text props. An override replaces a cap of the preset, never its
 * base values.
 */
function buildTextProps(
  name: keyof typeof ONBOARDING_TEXT_PRESETS,
  fontScale: number,
  overrides: { maxFontSize?: number; maxLineHeight?: number } = {},
): OnboardingTextProps {
  const { baseFontSize, baseLineHeight, ...presetCaps } = ONBOARDING_TEXT_PRESETS[name];
  // A key that is present but undefined still overwrites the preset's cap, so callers must leave
  // it out or fill in a value.
  const { maxFontSize, maxLineHeight } = { ...presetCaps, ...overrides };
  // Scales below 1 are raised to 1, so a phone set to small text still gets the base size: a
  // screen title at 0.8 stays at 32.
  return {
    allowFontScaling: false,
    maxFontSize,
    style: getCappedTextStyle({
      fontScale: Math.max(fontScale, 1),
      fontSize: baseFontSize,
      lineHeight: baseLineHeight,
      maxFontSize,
      maxLineHeight,
    }),
  };
}

/**
 * The floors are what the caps shrink towards as the window gets smaller. Each lies below the
 * matching entry in `ONBOARDING_FONT_CAPS`.
 */
const ONBOARDING_SCREEN_TITLE_FONT_CAP_COMPACT_FLOOR = 32;
const ONBOARDING_SCREEN_TITLE_LINE_HEIGHT_MULT_COMPACT = 1.1;
const ONBOARDING_SELECTION_CARD_TITLE_FONT_CAP_COMPACT_FLOOR = 18;
const ONBOARDING_SELECTION_CARD_SUBTITLE_FONT_CAP_COMPACT_FLOOR = 16;
const ONBOARDING_TRUST_BANNER_FONT_CAP_COMPACT_FLOOR = 15;
const ONBOARDING_TRUST_BANNER_LINE_HEIGHT_MULT_COMPACT = 1.15;

/**
 * Moves from 34 towards 32: 33 at factor 0.5.
 */
const getOnboardingScreenTitleFontCap = (spacingFactor: number): number =>
  compactValue(caps.screenTitle, ONBOARDING_SCREEN_TITLE_FONT_CAP_COMPACT_FLOOR, spacingFactor);

/**
 * Derived from the lowered font cap so that the two shrink together: at factor 0.5, 33 × 1.1 =
 * 36.3 gives 36. Undefined at full size, where the caller falls back to the preset's 39.
 */
const getOnboardingScreenTitleLineHeight = (spacingFactor: number): number | undefined =>
  spacingFactor >= 1
    ? undefined
    : Math.round(
        getOnboardingScreenTitleFontCap(spacingFactor) * ONBOARDING_SCREEN_TITLE_LINE_HEIGHT_MULT_COMPACT,
      );

/**
 * Moves from 24 towards 18: 21 at factor 0.5.
 */
const getOnboardingSelectionCardTitleFontCap = (spacingFactor: number): number =>
  compactValue(
    caps.selectionCardTitle,
    ONBOARDING_SELECTION_CARD_TITLE_FONT_CAP_COMPACT_FLOOR,
    spacingFactor,
  );

const getOnboardingSelectionCardSubtitleFontCap = (spacingFactor: number): number =>
  compactValue(
    caps.selectionCardSubtitle,
    ONBOARDING_SELECTION_CARD_SUBTITLE_FONT_CAP_COMPACT_FLOOR,
    spacingFactor,
  );

/**
 * At factor 0.9 the cap is still 18 after rounding, yet the line height below is already set, to
 * 21.
 */
export const getOnboardingTrustBannerFontCap = (spacingFactor: number): number =>
  compactValue(caps.trustBanner, ONBOARDING_TRUST_BANNER_FONT_CAP_COMPACT_FLOOR, spacingFactor);

/** Undefined at full size, where the text keeps its usual line height. */
export const getOnboardingTrustBannerLineHeight = (spacingFactor: number): number | undefined =>
  spacingFactor >= 1
    ? undefined
    : Math.round(
        getOnboardingTrustBannerFontCap(spacingFactor) * ONBOARDING_TRUST_BANNER_LINE_HEIGHT_MULT_COMPACT,
      );

const ONBOARDING_INLINE_ERROR_BASE_FONT_SIZE = 13;
const ONBOARDING_INLINE_ERROR_BASE_LINE_HEIGHT = 18;
export const ONBOARDING_INLINE_ERROR_LINE_HEIGHT_CAP = 22;

/** The line height before the phone's font scale, chosen so that the scaled line is never higher than its cap. */
export function getOnboardingInlineErrorLineHeight(fontScale: number): number {
  // The text itself stops growing at 18 px, which is a scale of 18 / 13, about 1.385, so larger
  // scales count as that. The division afterwards undoes the scaling the phone will apply: at
  // 1.385 the line would be 24.9, is held at 22, and comes back as 15.889.
  const scale = Math.min(Math.max(fontScale, 1), caps.inlineError / ONBOARDING_INLINE_ERROR_BASE_FONT_SIZE);
  return (
    Math.min(ONBOARDING_INLINE_ERROR_BASE_LINE_HEIGHT * scale, ONBOARDING_INLINE_ERROR_LINE_HEIGHT_CAP) /
    scale
  );
}

interface Scales {
  fontScale: number;
  spacingFactor: number;
}

/**
 * Only the default title reacts to the window. It needs the `??` because an undefined line height
 * would wipe out the preset's cap.
 */
export function getOnboardingScreenTitleTextProps({
  compactTitle,
  fontScale,
  spacingFactor,
}: Scales & { compactTitle: boolean }): OnboardingTextProps {
  if (compactTitle) return buildTextProps("compactTitle", fontScale);
  return buildTextProps("screenTitle", fontScale, {
    maxFontSize: getOnboardingScreenTitleFontCap(spacingFactor),
    maxLineHeight:
      getOnboardingScreenTitleLineHeight(spacingFactor) ?? ONBOARDING_TEXT_PRESETS.screenTitle.maxLineHeight,
  });
}

export const getOnboardingScreenSubtitleTextProps = ({ fontScale }: { fontScale: number }) =>
  buildTextProps("screenSubtitle", fontScale);

export type CtaLabelRole = "default" | "address";

/**
 * Both roles start from 17 px and differ in their cap: 24 by default, 18 for "address". At scale
 * 1.2 that gives 20.4 against 18.
 */
export const getOnboardingPrimaryCtaLabelTextProps = ({
  fontScale,
  role = "default",
}: {
  fontScale: number;
  role?: CtaLabelRole;
}) => buildTextProps(role === "address" ? "addressPrimaryCtaLabel" : "primaryCtaLabel", fontScale);

const getOnboardingSkipForNowCtaLabelTextProps = ({ fontScale }: { fontScale: number }) =>
  buildTextProps("skipForNowCtaLabel", fontScale);

export const getOnboardingConsentStatementTextProps = ({ fontScale }: { fontScale: number }) => ({
  headingTextProps: buildTextProps("consentStatementHeading", fontScale),
  itemTextProps: buildTextProps("consentStatementItem", fontScale),
});

/**
 * `compactCard` picks the title's preset, while `spacingFactor` lowers the font caps and sets
 * `compactLayout`. The two are independent. Line height caps stay those of the preset, whatever
 * the window.
 */
export const getOnboardingSelectionCardTextProps = ({
  compactCard,
  fontScale,
  spacingFactor,
}: Scales & { compactCard: boolean }) => ({
  compactLayout: spacingFactor < 1,
  titleTextProps: buildTextProps(
    compactCard ? "selectionCardCompactTitle" : "selectionCardDefaultTitle",
    fontScale,
    { maxFontSize: getOnboardingSelectionCardTitleFontCap(spacingFactor) },
  ),
  subtitleTextProps: buildTextProps("selectionCardSubtitle", fontScale, {
    maxFontSize: getOnboardingSelectionCardSubtitleFontCap(spacingFactor),
  }),
});

/**
 * Reads the font scale only, so the label's size doesn't depend on the window factor.
 */
export const useOnboardingPrimaryCtaLabelTextProps = (role: CtaLabelRole = "default") =>
  getOnboardingPrimaryCtaLabelTextProps({ fontScale: useFontScale(), role });

export const useOnboardingSkipForNowCtaLabelTextProps = () =>
  getOnboardingSkipForNowCtaLabelTextProps({ fontScale: useFontScale() });

export const useOnboardingConsentStatementTextProps = () =>
  getOnboardingConsentStatementTextProps({ fontScale: useFontScale() });

/**
 * `size` is the caller's choice of card. Whether the window is small comes from
 * `useCompactLayout`, so a default card can still report `compactLayout`.
 */
export function useOnboardingSelectionCardTextProps(size: "default" | "compact") {
  const fontScale = useFontScale();
  const { spacingFactor } = useCompactLayout();
  return getOnboardingSelectionCardTextProps({ compactCard: size === "compact", fontScale, spacingFactor });
}
