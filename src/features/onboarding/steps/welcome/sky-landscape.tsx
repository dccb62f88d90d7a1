import { StyleSheet, View } from "react-native";
import Svg, { Circle, Path, RadialGradient, Rect, Stop } from "react-native-svg";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import type { SkyColors } from "./sky-colors";

const STARS = [
  [36, 40, 1],
  [188, 26, 1.4],
  [262, 74, 1],
  [330, 34, 1.6],
  [384, 96, 1.1],
  [302, 128, 0.9],
  [118, 142, 0.9],
] as const;

interface Standing {
  x: number;
  y: number;
  colors: SkyColors;
}

const House = ({ x, y, colors }: Standing) => (
  <>
    <Path d={`M${x - 15} ${y}L${x} ${y - 12}L${x + 15} ${y}h-3v17h-24v-17Z`} fill={colors.houses} />
    <Rect x={x - 7} y={y + 3} width={5} height={6} rx={1} fill={colors.windows} />
    <Rect x={x + 2} y={y + 3} width={5} height={6} rx={1} fill={colors.windows} />
  </>
);

const Pole = ({ x, y, colors }: Standing) => (
  <Path
    d={`M${x} ${y + 52}V${y}M${x - 7} ${y + 5}h14`}
    stroke={colors.houses}
    strokeWidth={2}
    strokeLinecap="round"
  />
);

/** Two houses with a telephone wire between them. */
const Neighbours = ({ colors }: { colors: SkyColors }) => (
  <>
    <Path
      d="M62 62Q92 66 122 52Q165 74 208 66Q250 88 292 78Q322 90 348 88"
      fill="none"
      stroke={colors.houses}
      strokeWidth={1}
    />
    <Pole x={122} y={47} colors={colors} />
    <Pole x={208} y={61} colors={colors} />
    <Pole x={292} y={73} colors={colors} />
    <House x={56} y={74} colors={colors} />
    <House x={354} y={100} colors={colors} />
  </>
);

const SUN_SIZE = 260;

const Sun = ({ colors }: { colors: SkyColors }) => (
  <View className="absolute -top-20 left-[61%]" style={{ marginLeft: -SUN_SIZE / 2 }}>
    <Svg width={SUN_SIZE} height={SUN_SIZE}>
      <RadialGradient id="sunlight" cx="50%" cy="50%" r="50%">
        <Stop offset="0" stopColor={colors.sun} stopOpacity={0.9} />
        <Stop offset="1" stopColor={colors.sun} stopOpacity={0} />
      </RadialGradient>
      <Circle cx="50%" cy="50%" r="50%" fill="url(#sunlight)" />
      <Circle cx="50%" cy="50%" r={24} fill={colors.sun} />
    </Svg>
  </View>
);

interface SkyLandscapeProps {
  colors: SkyColors;
  /** The height of the horizon: 0 is the top of the screen, 1 the bottom. */
  horizon: number;
  isInhabited: boolean;
  testID?: string;
}

/** An evening sky over hills. */
export const SkyLandscape = ({ colors, horizon, isInhabited, testID }: SkyLandscapeProps) => (
  <View style={StyleSheet.absoluteFill} testID={testID}>
    <LinearGradient
      colors={colors.sky}
      locations={[0, 0.42 * horizon, 0.8 * horizon, 0.97 * horizon, 1.13 * horizon]}
      style={StyleSheet.absoluteFill}
    />
    <View className="absolute inset-x-0 top-0">
      <Svg width="100%" height={180} viewBox="0 0 412 180" preserveAspectRatio="xMidYMin slice">
        {STARS.map(([x, y, radius]) => (
          <Circle key={x} cx={x} cy={y} r={radius} fill={colors.words} opacity={0.7} />
        ))}
      </Svg>
    </View>
    <View className="absolute inset-x-0 bottom-0" style={{ top: `${horizon * 100}%` }}>
      <Sun colors={colors} />
      <View style={StyleSheet.absoluteFill}>
        <Svg width="100%" height="100%" viewBox="0 0 412 340" preserveAspectRatio="xMidYMin slice">
          <Path d="M0 46C70 14 130 22 205 50S340 78 412 34V340H0Z" fill={colors.hills[0]} />
          {isInhabited && <Neighbours colors={colors} />}
          <Path d="M0 92C80 72 150 92 220 110S350 128 412 102V340H0Z" fill={colors.hills[1]} />
          <Path d="M0 156C90 120 170 134 250 158S370 170 412 150V340H0Z" fill={colors.hills[2]} />
        </Svg>
      </View>
    </View>
  </View>
);
