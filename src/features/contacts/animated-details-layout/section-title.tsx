/*
 * Renders a section's heading and announces it as a header; callers can replace the text variant.
 */
import { cn } from "#/src/design-system/cn";
import { Text, type TextProps } from "#/src/design-system/text";

export const SectionTitle = ({ className, variant = "ppmoriSubheadingHigh", ...text }: TextProps) => (
  <Text
    variant={variant}
    accessibilityRole="header"
    className={cn("px-4 text-neutral-strongest", className)}
    {...text}
  />
);
