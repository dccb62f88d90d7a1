import type { ReactNode } from "react";
import { ActivityIndicator, Pressable, type PressableProps } from "react-native";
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

export { type ButtonSize, type ButtonVariant, SM_HIT_SLOP, useSpinnerColor };

const SIZES: Record<ButtonSize, string> = {
  sm: "min-h-9 px-3 py-2",
  md: "min-h-11 px-4 py-2.5",
  lg: "min-h-14 px-6 py-3",
};

export interface ButtonProps extends Omit<PressableProps, "children" | "disabled"> {
  variant?: ButtonVariant;
  size?: ButtonSize;
  disabled?: boolean;
  loading?: boolean;
  children?: ReactNode;
}

export function Button({
  variant = "primary",
  size = "md",
  disabled = false,
  loading = false,
  className,
  children,
  ...props
}: ButtonProps) {
  const spinnerColor = useSpinnerColor(variant);
  return (
    <TextClassContext value={CONTENT_COLORS[variant]}>
      <Pressable
        role="button"
        disabled={disabled || loading}
        aria-busy={loading}
        hitSlop={size === "sm" ? SM_HIT_SLOP : undefined}
        className={cn(
          "flex-row items-center justify-center gap-2 rounded-full",
          BACKGROUNDS[variant],
          SIZES[size],
          stateClass(disabled, loading),
          className,
        )}
        {...props}
      >
        {loading ? <ActivityIndicator role="progressbar" color={spinnerColor} /> : children}
      </Pressable>
    </TextClassContext>
  );
}
