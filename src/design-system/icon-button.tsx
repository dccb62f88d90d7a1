import { ButtonFrame, type ButtonFrameProps, type ButtonSize, type ButtonVariant } from "./button-frame";
import { toggled } from "./toggled";

export type IconButtonVariant = Exclude<ButtonVariant, "secondary">;

const SHAPES: Record<ButtonSize, string> = { sm: "size-9", md: "size-11", lg: "size-16" };

/** Where an icon's colour isn't a label's. */
const ICON_COLORS: Partial<Record<IconButtonVariant, string>> = {
  neutral: "text-neutral-stronger",
  grey: "text-neutral-stronger",
};

/** The variant's own pressed background stays in force beside these. */
const SELECTED: Record<IconButtonVariant, string> = {
  primary: "bg-brand-stronger-selected active:opacity-80",
  neutral: "border-2 border-neutral-stronger bg-neutral-weakest",
  naked: "bg-brand-weakest-tap active:opacity-80",
  grey: "bg-neutral-weak active:opacity-80",
  red: "bg-danger-strong-selected active:opacity-80",
  green: "bg-success-strong-selected active:opacity-80",
};

/** In the dark scheme these backgrounds are as light as the icon would be. */
const SELECTED_ICON_COLORS: Partial<Record<IconButtonVariant, string>> = {
  primary: "text-onbrand-strongest",
  naked: "text-brand-strong dark:text-brand-strongest",
  red: "text-ondanger-stronger",
};

export interface IconButtonProps extends ButtonFrameProps {
  variant?: IconButtonVariant;
  /** For toggles; left unset, the button states no selection at all. */
  selected?: boolean;
}

export const IconButton = ({ variant = "primary", size = "md", selected, ...props }: IconButtonProps) => (
  <ButtonFrame
    variant={variant}
    contentColor={(selected && SELECTED_ICON_COLORS[variant]) || ICON_COLORS[variant]}
    shape={SHAPES[size]}
    overlay={selected && SELECTED[variant]}
    size={size}
    {...toggled(selected)}
    {...props}
  />
);
