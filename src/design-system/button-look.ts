import { useTheme } from "./theme";
import type { ThemeTokens } from "./tokens/types";

export type ButtonVariant = "primary" | "secondary" | "neutral" | "naked" | "grey" | "red" | "green";
export type ButtonSize = "sm" | "md" | "lg";

export const SM_HIT_SLOP = { top: 4, right: 4, bottom: 4, left: 4 } as const;

export const BACKGROUNDS: Record<ButtonVariant, string> = {
  primary: "bg-brand-stronger-enabled active:bg-brand-stronger-tap",
  secondary: "bg-secondary-strong-enabled active:bg-secondary-stronger-enabled",
  neutral: "border border-transparent bg-neutral-weak active:bg-neutral-weaker",
  naked: "bg-transparent",
  grey: "bg-transparent active:bg-neutral-weak",
  red: "bg-danger-strong-enabled active:bg-danger-strong-tap",
  green: "bg-success-stronger-default active:bg-success-stronger-tap",
};

export const CONTENT_COLORS: Record<ButtonVariant, string> = {
  primary: "text-onbrand-stronger",
  secondary: "text-onsecondary-stronger",
  neutral: "text-neutral-strongest",
  naked: "text-brand-strong",
  grey: "text-neutral-strongest",
  red: "text-ondanger-strong",
  green: "text-invert-strong",
};

const SPINNER_COLORS: Partial<Record<ButtonVariant, (text: ThemeTokens["colors"]["text"]) => string>> = {
  primary: (text) => text.onbrand.stronger,
  secondary: (text) => text.onsecondary.stronger,
  naked: (text) => text.brand.strong,
  red: (text) => text.ondanger.strong,
  green: (text) => text.invert.strong,
};

export function useSpinnerColor(variant: ButtonVariant): string {
  const { text } = useTheme().tokens.colors;
  return SPINNER_COLORS[variant]?.(text) ?? text.neutral.strongest;
}

/** A loading button keeps its full opacity: it is at work, not out of reach. */
export const stateClass = (disabled: boolean, loading: boolean) => [
  disabled && "pointer-events-none opacity-40",
  loading && "pointer-events-none",
];
