import type { ColorScheme } from "#/src/design-system/theme";
import { palette } from "#/src/design-system/tokens/palette";

export interface SkyColors {
  /** From the top of the screen to the horizon. */
  sky: readonly [string, string, string, string, string];
  sun: string;
  /** From the farthest hill to the nearest. */
  hills: readonly [string, string, string];
  houses: string;
  windows: string;
  words: string;
}

const { marketing, secondary } = palette;

/** An evening sky for the light colour scheme, and a later hour for the dark one. */
export const SKY_COLORS: Record<ColorScheme, SkyColors> = {
  light: {
    sky: [marketing.blue[900], "#3A3263", "#74497A", "#D87C6B", secondary[300]],
    sun: marketing.yellow[400],
    hills: ["#7A4568", "#46305A", marketing.blue[900]],
    houses: "#2B2145",
    windows: marketing.yellow[400],
    words: "#FFEBDD",
  },
  dark: {
    sky: ["#0C0C1A", "#191733", "#352549", "#74424F", "#B5683F"],
    sun: secondary[300],
    hills: ["#40283F", "#241A33", "#100F1E"],
    houses: "#140F20",
    windows: secondary[300],
    words: "#F0D6C9",
  },
};
