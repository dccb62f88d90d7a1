import { use } from "react";
import { type StyleProp, Text, type TextStyle, View } from "react-native";
import { useResolveClassNames } from "uniwind";
import { useFontScale } from "#/src/platform/window";
import { cn } from "./cn";
import {
  ICON_GLYPH_MAP,
  type IconGlyph,
  type MavuIconName,
  TAB_ICON_CODE_POINTS,
  type TabIconName,
} from "./icon-glyph-map";
import { TextClassContext } from "./text";
import { WORDMARK_GLYPH_MAP } from "./wordmark-glyph-map";

export type { MavuIconName, TabIconName };

const DEFAULT_SIZE = 24;

type MaxDimensions = number | { width: number; height: number };

interface MavuIconProps {
  name: MavuIconName;
  size?: number;
  /** One colour for the icon, or one for each of its layers, the bottom one first. */
  color?: string | readonly string[];
  allowFontScaling?: boolean;
  maxDimensions?: MaxDimensions;
  /** A text colour class colours the icon, a width or height class sizes it. */
  className?: string;
  style?: StyleProp<TextStyle>;
  testID?: string;
}

/** An icon given a limit follows the phone's font scale up to it; any other keeps its size unless told to grow. */
export function useIconScale(
  allowFontScaling: boolean | undefined,
  maxDimensions: MaxDimensions | undefined,
  size: number,
): number {
  const fontScale = useFontScale();
  const scale = (allowFontScaling ?? maxDimensions !== undefined) ? fontScale : 1;
  if (maxDimensions === undefined || size <= 0) return scale;
  const limit =
    typeof maxDimensions === "number" ? maxDimensions : Math.min(maxDimensions.width, maxDimensions.height);
  return Math.min(scale, limit / size);
}

const SIZE_CLASS = /(?:^|\s)(?:size|w|h)-\S+/g;

function useClassSize(className: string): number | undefined {
  const { width, height } = useResolveClassNames((className.match(SIZE_CLASS) ?? []).join(" ").trim());
  return [width, height].map((side) => Number.parseFloat(String(side))).find((side) => side > 0);
}

const glyphStyle = (size: number, fontFamily: string = ICON_GLYPH_MAP.font.f): TextStyle => ({
  fontFamily,
  fontSize: size,
  lineHeight: size,
  fontWeight: "normal",
  includeFontPadding: false,
  userSelect: "none",
});

/** Icons are decoration: the control around them carries the name that is read out. */
const SILENT = { "aria-hidden": true, importantForAccessibility: "no-hide-descendants" } as const;

interface GlyphIconProps extends Omit<MavuIconProps, "name"> {
  font: { f: string; u: number };
  glyph: IconGlyph;
}

function GlyphIcon({
  font,
  glyph: [advance, layers],
  size,
  color,
  allowFontScaling,
  maxDimensions,
  className = "",
  style,
  testID,
}: GlyphIconProps) {
  const classSize = useClassSize(className);
  const baseSize = size ?? classSize ?? DEFAULT_SIZE;
  const drawnSize = baseSize * useIconScale(allowFontScaling, maxDimensions, baseSize);
  const box = { width: (drawnSize * advance) / font.u, height: drawnSize };
  const glyph = { ...glyphStyle(drawnSize, font.f), ...box };
  const layerColor = (index: number) => {
    const own = layers[index]?.[1];
    if (typeof color === "object") return color[index] ?? own;
    return own === "currentColor" ? color : own;
  };

  if (layers.length === 1) {
    const tint = layerColor(0);
    return (
      <Text
        {...SILENT}
        allowFontScaling={false}
        className={className}
        style={[glyph, tint && tint !== "currentColor" ? { color: tint } : null, style]}
        testID={testID}
      >
        {String.fromCodePoint(layers[0]?.[0] ?? 0)}
      </Text>
    );
  }
  return (
    <View {...SILENT} className={className} style={[box, style]} testID={testID}>
      {layers.map(([codePoint], index) => (
        <Text
          key={codePoint}
          allowFontScaling={false}
          style={[glyph, { position: "absolute", left: 0, top: 0, color: layerColor(index) }]}
        >
          {String.fromCodePoint(codePoint)}
        </Text>
      ))}
    </View>
  );
}

export const MavuIcon = ({ name, ...icon }: MavuIconProps) => (
  <GlyphIcon {...icon} font={ICON_GLYPH_MAP.font} glyph={ICON_GLYPH_MAP.icons[name]} />
);

interface MavuWordmarkIconProps extends Omit<MavuIconProps, "name"> {
  name: keyof typeof WORDMARK_GLYPH_MAP.icons;
}

/** The product's name in its own letters. */
export const MavuWordmarkIcon = ({ name, ...icon }: MavuWordmarkIconProps) => (
  <GlyphIcon {...icon} font={WORDMARK_GLYPH_MAP.font} glyph={WORDMARK_GLYPH_MAP.icons[name]} />
);

export type IconProps = Omit<MavuIconProps, "size" | "style">;

/** An icon inside a control: it takes the colour of the control's label. */
export function Icon({ className, ...icon }: IconProps) {
  const inherited = use(TextClassContext);
  return <MavuIcon {...icon} className={cn("text-icon-neutral-strongest", inherited, className)} />;
}

/** A drawable of the tab bar. */
export function TabIcon({
  name,
  size = DEFAULT_SIZE,
  color,
}: {
  name: TabIconName;
  size?: number;
  color?: string;
}) {
  return (
    <Text
      {...SILENT}
      allowFontScaling={false}
      style={[glyphStyle(size), { width: size, height: size, color }]}
    >
      {String.fromCodePoint(TAB_ICON_CODE_POINTS[name])}
    </Text>
  );
}
