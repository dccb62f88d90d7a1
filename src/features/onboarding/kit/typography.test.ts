/*
 * Checks the sizes that come out of the typography helpers at chosen font scales and window
 * factors. The first table covers font size and line height of the capped texts, the second the
 * inline error's unscaled line height, and the third the trust badge. The numbers are final
 * results, so a changed preset, cap or floor shows up here.
 */
import { expect, it } from "vitest";
import {
  getOnboardingConsentStatementTextProps,
  getOnboardingInlineErrorLineHeight,
  getOnboardingPrimaryCtaLabelTextProps,
  getOnboardingScreenSubtitleTextProps,
  getOnboardingScreenTitleTextProps,
  getOnboardingSelectionCardTextProps,
  getOnboardingTrustBannerFontCap,
  getOnboardingTrustBannerLineHeight,
  type OnboardingTextProps,
} from "./typography";

const title = (fontScale: number, spacingFactor: number, compactTitle = false) =>
  getOnboardingScreenTitleTextProps({ compactTitle, fontScale, spacingFactor });
/**
 * Scale 2 pushes both texts to their caps, and factor 0.5 lowers those: 24 to 21 for the title, 18
 * to 17 for the description.
 */
const card = getOnboardingSelectionCardTextProps({ compactCard: false, fontScale: 2, spacingFactor: 0.5 });
const statement = getOnboardingConsentStatementTextProps({ fontScale: 1.3 });

// The line height follows the capped size, not the raw scale. The address label wants 17 × 1.2 =
// 20.4 but stops at 18, so its line is 23 × 18 / 17 = 24.35, rounded to 24. The default label
// reaches 20.4 and gets 28.
it.each<[string, OnboardingTextProps, number, number]>([
  ["title", title(0.8, 1), 32, 37],
  ["title in a smaller window", title(1.3, 0.7692), 34, 37],
  ["title at the largest scale", title(2, 0.5), 33, 36],
  ["compact title", title(2, 0.5, true), 24, 30],
  ["subtitle", getOnboardingScreenSubtitleTextProps({ fontScale: 1.5 }), 20, 26],
  ["button label", getOnboardingPrimaryCtaLabelTextProps({ fontScale: 1.2 }), 20.4, 28],
  [
    "address button label",
    getOnboardingPrimaryCtaLabelTextProps({ fontScale: 1.2, role: "address" }),
    18,
    24,
  ],
  ["card title", card.titleTextProps, 21, 26],
  ["card description", card.subtitleTextProps, 17, 24],
  ["statement heading", statement.headingTextProps, 19.5, 26],
  ["statement item", statement.itemTextProps, 18.2, 30],
])("sizes the %s itself, up to its cap", (_, { allowFontScaling, style }, fontSize, lineHeight) => {
  expect(allowFontScaling).toBe(false);
  expect(style.fontSize).toBeCloseTo(fontSize);
  expect(style.lineHeight).toBe(lineHeight);
});

// At 1.3 the scaled line would be 23.4, so it is held at 22, and 22 / 1.3 = 16.923.
it.each([
  [0.8, 18],
  [1.2, 18],
  [1.3, 16.923],
  [2, 15.889],
])("keeps an error's scaled lines within their cap at font scale %f", (fontScale, lineHeight) => {
  expect(getOnboardingInlineErrorLineHeight(fontScale)).toBeCloseTo(lineHeight, 3);
});

// At 0.5 the cap is 17, and 17 × 1.15 = 19.55 rounds to 20.
it.each([
  [0.5, 17, 20],
  [0.9, 18, 21],
  [1, 18, undefined],
])("sizes the trust badge at factor %f", (factor, cap, lineHeight) => {
  expect(getOnboardingTrustBannerFontCap(factor)).toBe(cap);
  expect(getOnboardingTrustBannerLineHeight(factor)).toBe(lineHeight);
});
