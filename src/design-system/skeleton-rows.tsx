import { View } from "react-native";
import Animated from "react-native-reanimated";
import { useReducedMotion } from "#/src/platform/window";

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

/** Where the rows of a list will stand, their pictures included. */
export function SkeletonRows({ count, rowHeight, isStill }: SkeletonRowsProps) {
  const isReduced = useReducedMotion();
  return (
    <Animated.View style={isStill || isReduced ? undefined : BREATHE}>
      {Array.from({ length: count }, (_, index) => (
        <View
          // biome-ignore lint/suspicious/noArrayIndexKey: placeholders have nothing else to tell them apart
          key={index}
          aria-hidden
          className="flex-row items-center gap-3 px-5"
          style={{ height: rowHeight }}
        >
          <View className="size-10 rounded-full bg-beige-weak" />
          <View
            className="h-5 shrink rounded-full bg-beige-weak"
            style={{ width: NAME_WIDTHS[index % NAME_WIDTHS.length] }}
          />
        </View>
      ))}
    </Animated.View>
  );
}
