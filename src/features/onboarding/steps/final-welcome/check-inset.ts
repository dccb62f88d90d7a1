import { getOnboardingFooterDockHeight, ONBOARDING_INLINE_ERROR_LINE_HEIGHT_CAP } from "../../kit";

export const CHECK_SIZE = 113;
export const TITLE_GAP = 35;
export const TITLE_LINE_HEIGHT = 34;
export const ERROR_GAP = 20;

const DESIGN_VIEWPORT_HEIGHT = 874;
const DESIGN_INSET = 320;
const LEAST_INSET = 96;
const FOOTER_MARGIN = 24;
const ERROR_HEIGHT = ERROR_GAP + 4 * ONBOARDING_INLINE_ERROR_LINE_HEIGHT_CAP;
/** Above this font scale the title takes two lines. */
const ONE_LINE_FONT_SCALE = 1.3;

interface CheckInsetOptions {
  viewportHeight: number;
  fontScale?: number;
  safeAreaBottom?: number;
  hasError?: boolean;
}

/** The height above the check mark: as in the design, or less if the content below needs more room. */
export function getWelcomeCheckTopInset({
  viewportHeight,
  fontScale = 1,
  safeAreaBottom = 0,
  hasError = false,
}: CheckInsetOptions): number {
  if (!Number.isFinite(viewportHeight) || viewportHeight <= 0) return DESIGN_INSET;
  const designed = Math.round((viewportHeight / DESIGN_VIEWPORT_HEIGHT) * DESIGN_INSET);
  const titleHeight = TITLE_LINE_HEIGHT * Math.max(fontScale, 1) * (fontScale > ONE_LINE_FONT_SCALE ? 2 : 1);
  const below =
    CHECK_SIZE +
    TITLE_GAP +
    titleHeight +
    (hasError ? ERROR_HEIGHT : 0) +
    FOOTER_MARGIN +
    getOnboardingFooterDockHeight(safeAreaBottom);
  return Math.max(LEAST_INSET, Math.min(Math.max(LEAST_INSET, designed), viewportHeight - below));
}
