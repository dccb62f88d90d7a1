import { View } from "react-native";
import Animated from "react-native-reanimated";
import { useReducedMotion } from "#/src/platform/window";
import { SkeletonRow } from "./skeleton-row";

const NAME_WIDTHS = [184, 148, 202, 176, 228, 228, 174, 228, 228, 228];

const BREATHE = {
  animationName: { from: { opacity: 1 }, to: { opacity: 0.5 } },
  animationDuration: 900,
  animationIterationCount: "infinite",
  animationDirection: "alternate",
  animationTimingFunction: "ease-in-out",
} as const;

interface SkeletonRowsProps {
  count: number;
  rowHeight: number;
  /** Breathing rows say that something is on its way; still ones stand for what the app may not see. */
  isStill?: boolean;
}

export function SkeletonRows({ count, rowHeight, isStill }: SkeletonRowsProps) {
  const isReduced = useReducedMotion();
  return (
    <Animated.View style={isStill || isReduced ? undefined : BREATHE}>
      {Array.from({ length: count }, (_, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: placeholders have nothing else to tell them apart
        <View key={index} className="justify-center" style={{ height: rowHeight }}>
          <SkeletonRow nameWidth={NAME_WIDTHS[index % NAME_WIDTHS.length] ?? 0} />
        </View>
      ))}
    </Animated.View>
  );
}
