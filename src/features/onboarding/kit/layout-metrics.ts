import { useFontScale, useWindowSize } from "#/src/platform/window";

/** Sizes are in px. The dock is the lane of buttons that stays at the bottom under every step. */
const ONBOARDING_FOOTER_CLOSED_PADDING_BOTTOM = 24;
const ONBOARDING_FOOTER_ANDROID_CLOSED_PADDING_BOTTOM = 42;
export const ONBOARDING_KEYBOARD_CTA_GAP = 16;
export const ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP = 8;
export const ONBOARDING_FOOTER_CTA_LANE_PADDING_HORIZONTAL = 24;
export const ONBOARDING_PRIMARY_CTA_MIN_HEIGHT = 55;
export const ONBOARDING_FOOTER_DOCK_VISIBLE_HEIGHT =
  ONBOARDING_PRIMARY_CTA_MIN_HEIGHT + ONBOARDING_FOOTER_CTA_LANE_PADDING_TOP;
export const ONBOARDING_FOOTER_CLEARANCE = 180;
/** The height that is kept free between a focused field and the keyboard. */
export const ONBOARDING_KEYBOARD_INPUT_CLEARANCE = 111;

type FooterPlatform = "android" | "ios" | "web";

export function getOnboardingFooterClosedPadding(
  safeAreaBottom: number,
  platform: FooterPlatform = "android",
): number {
  if (platform !== "android") return Math.max(safeAreaBottom, ONBOARDING_FOOTER_CLOSED_PADDING_BOTTOM);
  return safeAreaBottom > ONBOARDING_FOOTER_ANDROID_CLOSED_PADDING_BOTTOM
    ? safeAreaBottom + ONBOARDING_FOOTER_CLOSED_PADDING_BOTTOM
    : ONBOARDING_FOOTER_ANDROID_CLOSED_PADDING_BOTTOM;
}

export const getOnboardingFooterDockHeight = (safeAreaBottom: number, platform?: FooterPlatform): number =>
  ONBOARDING_FOOTER_DOCK_VISIBLE_HEIGHT + getOnboardingFooterClosedPadding(safeAreaBottom, platform);

/** How far the dock reaches below the top of the open keyboard, so that its button is right above the keyboard. */
export const getOnboardingKeyboardDockOffset = (safeAreaBottom: number, platform?: FooterPlatform): number =>
  getOnboardingFooterClosedPadding(safeAreaBottom, platform) - ONBOARDING_KEYBOARD_CTA_GAP;

export const COMPACT_LAYOUT_REFERENCE_WIDTH = 375;
export const COMPACT_LAYOUT_REFERENCE_HEIGHT = 667;
export const COMPACT_LAYOUT_SPACING_FACTOR_FLOOR = 0.5;
/** Below this spacing factor, steps leave out what isn't necessary. */
export const COMPACT_LAYOUT_COMPRESSED_THRESHOLD = 0.7;

interface CompactLayout {
  /** From 0.5 to 1, which is full size. */
  spacingFactor: number;
}

export function computeCompactLayout({
  width,
  height,
  fontScale,
}: {
  width: number;
  height: number;
  fontScale: number;
}): CompactLayout {
  const room = Math.min(width / COMPACT_LAYOUT_REFERENCE_WIDTH, height / COMPACT_LAYOUT_REFERENCE_HEIGHT, 1);
  return { spacingFactor: Math.max(COMPACT_LAYOUT_SPACING_FACTOR_FLOOR, room / Math.max(fontScale, 1)) };
}

export function useCompactLayout(): CompactLayout {
  const { width, height } = useWindowSize();
  const fontScale = useFontScale();
  return computeCompactLayout({ width, height, fontScale });
}

/** A size between `floor` and `full`, in proportion to the spacing factor. */
export const compactValue = (full: number, floor: number, spacingFactor: number): number =>
  spacingFactor >= 1 ? full : Math.round(floor + (full - floor) * Math.max(0, spacingFactor));
