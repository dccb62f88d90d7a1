import { cubicBezier } from "react-native-reanimated";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { useTheme } from "#/src/design-system/theme";

export const SEARCH_HEADER_HEIGHT = 44;
export const HEADER_GRADIENT_BOTTOM_PADDING = 12;
export const HEADER_TRANSITION_DURATION_MS = 180;
const SEARCH_ROW_GAP = 10;
const HIDDEN_SHIFT = -6;

const EASE_OUT = cubicBezier(0, 0, 0.58, 1);

/** The same colour without any opacity. */
export function getTransparentColorStop(color: string): string {
  const channels = /^rgba?\(([^()]*)\)$/.exec(color)?.[1];
  if (channels !== undefined) {
    const [r, g, b] = channels.split(",").map((channel) => channel.trim());
    return `rgba(${r || "255"}, ${g || "255"}, ${b || "255"}, 0)`;
  }
  return /^#[\da-f]{6}$/i.test(color) ? `${color}00` : "transparent";
}

/** Keeps a header's controls readable over the words that scroll beneath them. */
export function HeaderGradientBackground({ height }: { height: number }) {
  const { thick } = useTheme().tokens.colors.transparent.fills;
  if (height <= 0) return null;
  return (
    <LinearGradient
      colors={[thick, getTransparentColorStop(thick)]}
      style={{ position: "absolute", top: 0, left: 0, right: 0, height, pointerEvents: "none" }}
    />
  );
}

/** The layers of a header take each other's place. */
export const getHeaderTransitionStyle = (visible: boolean, translateX = 0) => ({
  opacity: visible ? 1 : 0,
  transform: [{ translateX }, { translateY: visible ? 0 : HIDDEN_SHIFT }],
  transitionProperty: ["opacity" as const, "transform" as const],
  transitionDuration: HEADER_TRANSITION_DURATION_MS,
  transitionTimingFunction: EASE_OUT,
});

export const getSearchHeaderTop = (topPadding: number): number =>
  Math.max(0, topPadding - SEARCH_HEADER_HEIGHT - SEARCH_ROW_GAP);
