/*
 * Draws a rounded square in a theme colour with a white, partly transparent handset in it. The
 * square, its corners and the drawing all scale with `size`, whereas the shadow keeps its fixed
 * measures.
 */
import { View } from "react-native";
import Svg, { LinearGradient, Path, Stop } from "react-native-svg";
import { useTheme } from "#/src/design-system/theme";

/**
 * The path is in the units of the `viewBox`, and both gradients use the same units through
 * `userSpaceOnUse`. A path of another scale would need new values for all three.
 */
const HANDSET =
  "M718 514A186 186 0 0 1 533 675C271 675 58 462 58 200A186 186 0 0 1 219 15A53 53 0 0 1 274 47L344 202L344 203A53 53 0 0 1 340 253C339 253 339 254 338 255L269 337C294 387 346 439 397 464L478 395A27 27 0 0 1 480 393A53 53 0 0 1 530 389L531 389L686 459A53 53 0 0 1 718 514Z";

/** The app's icon, drawn as the launcher shows it. */
export function MavuAppIcon({ size = 64 }: { size?: number }) {
  const { background, text } = useTheme().tokens.colors;
  // At the default size of 64 the corners have a radius of 16 and the drawing is 47.36 wide. The
  // shadow properties serve iOS, and `elevation` serves Android.
  return (
    <View
      className="items-center justify-center"
      style={{
        width: size,
        height: size,
        borderRadius: 0.25 * size,
        backgroundColor: background.secondary.strong.enabled,
        shadowColor: text.neutral.strongest,
        shadowOffset: { width: 0, height: 6 },
        shadowOpacity: 0.18,
        shadowRadius: 14,
        elevation: 6,
      }}
    >
      <Svg width={0.74 * size} height={0.74 * size} viewBox="-10.2735 -51.3735 787.047 787.047">
        <LinearGradient
          id="handset-fill"
          gradientUnits="userSpaceOnUse"
          x1={164.893}
          y1={92.8316}
          x2={675.614}
          y2={977.427}
        >
          <Stop offset={0} stopColor="#fff" />
          <Stop offset={1} stopColor="#fff" stopOpacity={0.3} />
        </LinearGradient>
        <LinearGradient
          id="handset-edge"
          gradientUnits="userSpaceOnUse"
          x1={393.523}
          y1={15.989}
          x2={393.523}
          y2={675.124}
        >
          <Stop offset={0} stopColor="#fff" stopOpacity={0.5} />
          <Stop offset={1} stopColor="#fff" stopOpacity={0.2} />
        </LinearGradient>
        <Path d={HANDSET} fill="url(#handset-fill)" stroke="url(#handset-edge)" strokeWidth={7.99451} />
      </Svg>
    </View>
  );
}
