import { ButtonFrame, type ButtonFrameProps, type ButtonSize, type ButtonVariant } from "./button-frame";

export type { ButtonSize, ButtonVariant };

const SHAPES: Record<ButtonSize, string> = {
  sm: "min-h-9 flex-row gap-2 px-3 py-2",
  md: "min-h-11 flex-row gap-2 px-4 py-2.5",
  lg: "min-h-14 flex-row gap-2 px-6 py-3",
};

export interface ButtonProps extends ButtonFrameProps {
  variant?: ButtonVariant;
}

export const Button = ({ variant = "primary", size = "md", ...props }: ButtonProps) => (
  <ButtonFrame variant={variant} shape={SHAPES[size]} size={size} {...props} />
);
