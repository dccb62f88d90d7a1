import { hexToChannels } from "./builders";
import { palette } from "./palette";

const shadow = (y: number, blur: number, opacity: number, color: string = palette.base.black) =>
  `0 ${y}px ${blur}px ${hexToChannels(color, opacity)}`;

/** What both colour schemes share. */
export const shared = {
  "--spacing-xs": 4,
  "--spacing-sm": 8,
  "--spacing-md": 12,
  "--spacing-lg": 16,
  "--spacing-xl": 20,
  "--spacing-2xl": 24,
  "--spacing-3xl": 32,
  "--spacing-touch-target": 44,

  "--radius-sm": 2,
  "--radius-base": 4,
  "--radius-lg": 8,
  "--radius-xl": 12,
  "--radius-2xl": 16,
  "--radius-2.5xl": 20,
  "--radius-3xl": 24,
  "--radius-4xl": 32,
  "--radius-5xl": 40,
  "--radius-6xl": 48,
  "--radius-full": 9999,
  "--radius-glass-sm": 18,
  "--radius-glass-md": 24,
  "--radius-glass-lg": 32,

  "--z-base": 0,
  "--z-sticky": 10,
  "--z-sheet": 20,
  "--z-modal": 30,
  "--z-popover": 40,
  "--z-toast": 50,

  "--ring-width": 2,
  "--ring-offset-width": 2,

  "--font-display-black": "PPMori-Black",
  "--font-display": "PPMori-Semibold",
  "--font-display-regular": "PPMori-Regular",
  "--font-body": "Inter-Regular",
  "--font-body-semibold": "Inter-SemiBold",

  "--shadow-sm": shadow(2, 4, 0.05),
  "--shadow-main": shadow(4, 8, 0.07),
  "--shadow-md": shadow(4, 10, 0.1),
  "--shadow-lg": shadow(8, 20, 0.16, "#2F2A28"),
  "--shadow-xl": shadow(10, 35, 0.1),
  "--shadow-2xl": shadow(10, 60, 0.1),
  "--shadow-dropdown": shadow(8, 64, 0.1),
  "--shadow-knob": shadow(2, 13, 0.18),
  "--shadow-light": shadow(12, 28, 0.05),
  "--shadow-dark": shadow(6, 24, 0.25),
  "--shadow-bubble": shadow(4, 28, 0.03),
} as const;
