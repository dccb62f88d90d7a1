import type { StyleProp, TextStyle } from "react-native";
import { Text, useWindowDimensions, View } from "react-native";
import { useResolveClassNames } from "uniwind";
import { ICON_GLYPH_MAP, type MavuIconName } from "./icon-glyph-map";

export type { MavuIconName };

const DEFAULT_SIZE = 24;

type MaxDimensions = number | { width: number; height: number };

export interface MavuIconProps {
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
  const { fontScale } = useWindowDimensions();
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

/** Icons are decoration: the control around them carries the name that is read out. */
const SILENT = { "aria-hidden": true, importantForAccessibility: "no-hide-descendants" } as const;

export function MavuIcon({
  name,
  size,
  color,
  allowFontScaling,
  maxDimensions,
  className = "",
  style,
  testID,
}: MavuIconProps) {
  const classSize = useClassSize(className);
  const baseSize = size ?? classSize ?? DEFAULT_SIZE;
  const drawnSize = baseSize * useIconScale(allowFontScaling, maxDimensions, baseSize);
  const [advance, layers] = ICON_GLYPH_MAP.icons[name];
  const box = { width: (drawnSize * advance) / ICON_GLYPH_MAP.font.u, height: drawnSize };
  const glyph: TextStyle = {
    ...box,
    fontFamily: ICON_GLYPH_MAP.font.f,
    fontSize: drawnSize,
    lineHeight: drawnSize,
    fontWeight: "normal",
    includeFontPadding: false,
    userSelect: "none",
  };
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

export type IconProps = Omit<MavuIconProps, "size" | "style">;

/** An icon inside a control: it takes the colour of the control's label. */
export function Icon({ className, ...icon }: IconProps) {
  return <MavuIcon {...icon} className={className} />;
}
