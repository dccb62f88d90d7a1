import { type ComponentProps, createContext, type ReactNode, type Ref, use } from "react";
import { Text as PlatformText, type TextStyle } from "react-native";
import Animated from "react-native-reanimated";
import { useFontScale } from "#/src/platform/window";
import { cn } from "./cn";
import { FittedText } from "./fitted-text";
import { useScaledTextStyle } from "./text-scale";
import { type TypographyVariant, typographyClass, typographyDefinitions } from "./tokens/typography";

export type { TypographyVariant };

interface Scaling {
  multiplier: number;
  baseFontSize: number;
}

export const SCALING = Object.fromEntries(
  Object.entries(typographyDefinitions).map(([variant, { maxScale, fontSize }]) => [
    variant,
    { multiplier: maxScale, baseFontSize: fontSize },
  ]),
) as Record<TypographyVariant, Scaling>;

export function textVariants({ variant = "body2Normal" }: { variant?: TypographyVariant } = {}): string {
  return variant in typographyDefinitions ? `shrink ${typographyClass(variant)}` : "shrink";
}

/** Classes that a control hands to the texts and icons inside it. */
export const TextClassContext = createContext<string | undefined>(undefined);

/** The factor up to which a text follows the phone's font scale; with nothing the platform's own limit holds. */
export function resolveFontMultiplier(
  maxFontSizeMultiplier?: number | null,
  maxFontSize?: number,
  scaling?: Scaling,
): number | undefined {
  if (maxFontSizeMultiplier != null) return maxFontSizeMultiplier || undefined;
  if (maxFontSize && scaling) return Math.max(1, maxFontSize / scaling.baseFontSize);
  return scaling?.multiplier;
}

interface CappedTextSizes {
  fontSize: number;
  lineHeight: number;
  maxFontSize: number;
  maxLineHeight?: number;
  includeFontPadding?: boolean;
}

/** For texts that switch the platform's scaling off and size themselves. */
export function getCappedTextStyle({
  fontScale,
  fontSize,
  lineHeight,
  maxFontSize,
  maxLineHeight,
  includeFontPadding = false,
}: CappedTextSizes & { fontScale: number }): TextStyle {
  const size = Math.min(fontSize * fontScale, maxFontSize);
  const height = lineHeight * Math.max(1, size / fontSize);
  return {
    fontSize: size,
    lineHeight: maxLineHeight === undefined ? height : Math.min(Math.round(height), maxLineHeight),
    includeFontPadding,
  };
}

export const useCappedTextStyle = (sizes: CappedTextSizes): TextStyle =>
  getCappedTextStyle({ ...sizes, fontScale: useFontScale() });

/** Texts follow a new font scale without being mounted again, so there is nothing to hand down. */
export const FontScaleProvider = ({ children }: { children?: ReactNode }) => children;
export const useTextRemountKey = (): string | undefined => undefined;

export interface TextProps extends Omit<ComponentProps<typeof PlatformText>, "maxFontSizeMultiplier"> {
  ref?: Ref<PlatformText>;
  variant?: TypographyVariant;
  /** The largest size in px that the phone's font scale may give this text. */
  maxFontSize?: number;
  maxFontSizeMultiplier?: number | null;
}

export function Text({
  variant = "body2Normal",
  className,
  maxFontSize,
  maxFontSizeMultiplier,
  style,
  ...props
}: TextProps) {
  const inherited = use(TextClassContext);
  const multiplier = resolveFontMultiplier(maxFontSizeMultiplier, maxFontSize, SCALING[variant]);
  const Drawn = props.adjustsFontSizeToFit ? FittedText : PlatformText;
  return (
    <Drawn
      key={useTextRemountKey()}
      {...props}
      className={cn(textVariants({ variant }), inherited, className)}
      maxFontSizeMultiplier={multiplier}
      style={useScaledTextStyle(style, multiplier, props.allowFontScaling ?? true)}
    />
  );
}

/** `Text` that takes animated styles. */
export const AnimatedText = Animated.createAnimatedComponent(Text);
