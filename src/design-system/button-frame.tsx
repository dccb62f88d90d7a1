import type { ReactNode, Ref } from "react";
import { Pressable, type PressableProps, type View } from "react-native";
import { busy } from "./busy";
import { cn } from "./cn";
import { Spinner } from "./spinner";
import { TextClassContext } from "./text";
import { useTheme } from "./theme";
import type { ThemeTokens } from "./tokens/types";

export type ButtonVariant = "primary" | "secondary" | "neutral" | "naked" | "grey" | "red" | "green";
export type ButtonSize = "sm" | "md" | "lg";

const SM_HIT_SLOP = { top: 4, right: 4, bottom: 4, left: 4 } as const;

export const LOOKS: Record<ButtonVariant, { box: string; content: string }> = {
  primary: {
    box: "bg-brand-stronger-enabled active:bg-brand-stronger-tap",
    content: "text-onbrand-stronger",
  },
  secondary: {
    box: "bg-secondary-strong-enabled active:bg-secondary-stronger-enabled",
    // The stronger tone turns light with the dark scheme, and the orange below it doesn't.
    content: "text-onsecondary-strongest",
  },
  neutral: {
    box: "border border-transparent bg-neutral-weak active:bg-neutral-weaker",
    content: "text-neutral-strongest",
  },
  naked: { box: "bg-transparent", content: "text-brand-strong" },
  grey: { box: "bg-transparent active:bg-neutral-weak", content: "text-neutral-strongest" },
  red: { box: "bg-danger-strong-enabled active:bg-danger-strong-tap", content: "text-ondanger-strong" },
  green: {
    box: "bg-success-stronger-default active:bg-success-stronger-tap",
    content: "text-invert-strong",
  },
};

const SPINNER_COLORS: Partial<Record<ButtonVariant, (text: ThemeTokens["colors"]["text"]) => string>> = {
  primary: (text) => text.onbrand.stronger,
  secondary: (text) => text.onsecondary.strongest,
  naked: (text) => text.brand.strong,
  red: (text) => text.ondanger.strong,
  green: (text) => text.invert.strong,
};

export function useSpinnerColor(variant: ButtonVariant): string {
  const { text } = useTheme().tokens.colors;
  return SPINNER_COLORS[variant]?.(text) ?? text.neutral.strongest;
}

export interface ButtonFrameProps extends Omit<PressableProps, "children" | "disabled"> {
  ref?: Ref<View>;
  size?: ButtonSize;
  disabled?: boolean;
  loading?: boolean;
  children?: ReactNode;
}

interface Look {
  variant: ButtonVariant;
  /** In place of the variant's own. */
  contentColor?: string;
  /** The classes of the button's form and size. */
  shape: string;
  /** Laid over the variant's look. */
  overlay?: string | false;
}

/** What every button is: a pressable that colours its content and shows a spinner while it is at work. */
export function ButtonFrame({
  variant,
  contentColor = LOOKS[variant].content,
  shape,
  overlay,
  size = "md",
  disabled = false,
  loading = false,
  hitSlop,
  className,
  children,
  ...props
}: ButtonFrameProps & Look) {
  const spinnerColor = useSpinnerColor(variant);
  return (
    <TextClassContext value={contentColor}>
      <Pressable
        role="button"
        disabled={disabled || loading}
        {...busy(loading)}
        hitSlop={hitSlop ?? (size === "sm" ? SM_HIT_SLOP : undefined)}
        className={cn(
          "items-center justify-center rounded-full",
          LOOKS[variant].box,
          shape,
          (disabled || loading) && "pointer-events-none",
          disabled && "opacity-40",
          overlay,
          className,
        )}
        {...props}
      >
        {loading ? <Spinner color={spinnerColor} /> : children}
      </Pressable>
    </TextClassContext>
  );
}
