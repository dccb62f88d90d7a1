import { ActivityIndicator, Pressable } from "react-native";
import type { ButtonProps } from "./button";
import {
  BACKGROUNDS,
  type ButtonSize,
  type ButtonVariant,
  CONTENT_COLORS,
  SM_HIT_SLOP,
  stateClass,
  useSpinnerColor,
} from "./button-look";
import { cn } from "./cn";
import { TextClassContext } from "./text";

export type IconButtonVariant = Exclude<ButtonVariant, "secondary">;

const SIZES: Record<ButtonSize, string> = { sm: "size-9", md: "size-11", lg: "size-16" };

const ICON_COLORS: Record<IconButtonVariant, string> = {
  ...CONTENT_COLORS,
  neutral: "text-neutral-stronger",
  grey: "text-neutral-stronger",
};

/** Laid over the variant's own look, whose pressed background stays in force. */
const SELECTED: Record<IconButtonVariant, string> = {
  primary: "bg-brand-stronger-selected active:opacity-80",
  neutral: "border-2 border-neutral-stronger bg-neutral-weakest",
  naked: "bg-brand-weakest-tap active:opacity-80",
  grey: "bg-neutral-weak active:opacity-80",
  red: "bg-danger-strong-selected active:opacity-80",
  green: "bg-success-strong-selected active:opacity-80",
};

export interface IconButtonProps extends Omit<ButtonProps, "variant"> {
  variant?: IconButtonVariant;
  /** For toggles; left unset, the button states no selection at all. */
  selected?: boolean;
}

export function IconButton({
  variant = "primary",
  size = "md",
  disabled = false,
  loading = false,
  selected,
  hitSlop = size === "sm" ? SM_HIT_SLOP : undefined,
  className,
  children,
  ...props
}: IconButtonProps) {
  const spinnerColor = useSpinnerColor(variant);
  return (
    <TextClassContext value={ICON_COLORS[variant]}>
      <Pressable
        role="button"
        disabled={disabled || loading}
        aria-busy={loading}
        aria-selected={selected}
        hitSlop={hitSlop}
        className={cn(
          "items-center justify-center rounded-full",
          BACKGROUNDS[variant],
          SIZES[size],
          stateClass(disabled, loading),
          selected && SELECTED[variant],
          className,
        )}
        {...props}
      >
        {loading ? <ActivityIndicator role="progressbar" color={spinnerColor} /> : children}
      </Pressable>
    </TextClassContext>
  );
}
