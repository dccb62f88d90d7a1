import { View } from "react-native";
import Animated, { Easing, type SharedValue, useAnimatedStyle } from "react-native-reanimated";

const ease = Easing.bezierFn(0.37, 0, 0.63, 1);

/** The mark lies on a grid 24 wide and 16 high; its short leg is a third of its whole length. */
const GRID = { width: 24, height: 16 };
const SHORT_LEG = Math.sqrt(128);
const LONG_LEG = Math.sqrt(512);
const SHORT_SHARE = 1 / 3;

const START_END = "0% 50%";

interface AnimatedCheckmarkProps {
  progress: SharedValue<number>;
  color: string;
  /** Of the element that the mark is drawn for. */
  size: number;
}

/** A check mark that draws itself in one stroke as its progress goes from 0 to 1. */
export function AnimatedCheckmark({ progress, color, size }: AnimatedCheckmarkProps) {
  const thickness = Math.max(1.25, 0.08 * size);
  const width = Math.min(0.65 * size, Math.max(0, size - 10 - thickness));
  const unit = width / GRID.width;
  const radius = thickness / 2;

  const shortLeg = useAnimatedStyle(() => ({
    width: SHORT_LEG * unit * Math.min(1, ease(progress.get()) / SHORT_SHARE),
  }));
  const longLeg = useAnimatedStyle(() => ({
    width: LONG_LEG * unit * Math.max(0, (ease(progress.get()) - SHORT_SHARE) / (1 - SHORT_SHARE)),
  }));
  const joint = useAnimatedStyle(() => ({
    opacity: Math.min(1, Math.max(0, (ease(progress.get()) - SHORT_SHARE) * 40)),
  }));

  const bar = { position: "absolute", height: thickness, backgroundColor: color } as const;
  return (
    <View style={{ width, height: unit * GRID.height }}>
      <Animated.View
        style={[
          bar,
          {
            left: 0,
            top: 8 * unit - radius,
            borderTopLeftRadius: radius,
            borderBottomLeftRadius: radius,
            transformOrigin: START_END,
            transform: [{ rotate: "45deg" }],
          },
          shortLeg,
        ]}
      />
      <Animated.View
        style={[
          bar,
          {
            left: 8 * unit,
            top: 16 * unit - radius,
            borderTopRightRadius: radius,
            borderBottomRightRadius: radius,
            transformOrigin: START_END,
            transform: [{ rotate: "-45deg" }],
          },
          longLeg,
        ]}
      />
      <Animated.View
        style={[
          bar,
          { left: 8 * unit - radius, top: 16 * unit - radius, width: thickness, borderRadius: radius },
          joint,
        ]}
      />
    </View>
  );
}
