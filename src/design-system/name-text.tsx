import { useFontScale } from "#/src/platform/window";
import { SCALING, Text, type TextProps } from "./text";

const SMALLEST_SIZE = 13;

/** One line that is never cut while its letters can still be read: a name or number without its end is another one. */
export function NameText({ variant = "body2Normal", ...props }: TextProps) {
  const { baseFontSize, multiplier } = SCALING[variant];
  const size = baseFontSize * Math.min(useFontScale(), multiplier);
  return (
    <Text
      variant={variant}
      numberOfLines={1}
      adjustsFontSizeToFit
      minimumFontScale={Math.min(1, SMALLEST_SIZE / size)}
      {...props}
    />
  );
}
