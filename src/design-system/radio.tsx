import { useEffect } from "react";
import Animated, {
  Easing,
  interpolateColor,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from "react-native-reanimated";
import { AnimatedCheckmark } from "./animated-checkmark";
import { useTheme } from "./theme";

const SELECT = { duration: 300, easing: Easing.bezier(0.4, 0, 0.2, 1) };
const DESELECT = { duration: 250, easing: Easing.bezier(0.4, 0, 0.6, 1) };

interface RadioProps {
  selected?: boolean;
  size?: number;
  disabled?: boolean;
  /** For a radio inside a control that carries the role itself. */
  decorative?: boolean;
  accessibilityLabel?: string;
  className?: string;
  testID?: string;
}

/** The mark of a single choice. It takes no presses: the row or card around it does. */
export function Radio({
  selected = false,
  size = 20,
  disabled = false,
  decorative = false,
  accessibilityLabel,
  className,
  testID,
}: RadioProps) {
  const { background, border, text } = useTheme().tokens.colors;
  const fill = disabled ? background.brand.stronger.loading : background.brand.stronger.enabled;
  const ring = disabled ? border.neutral.weaker : border.neutral.stronger;

  const progress = useSharedValue(selected ? 1 : 0);
  useEffect(() => {
    progress.set(withTiming(selected ? 1 : 0, selected ? SELECT : DESELECT));
  }, [selected, progress]);
  const colours = useAnimatedStyle(() => ({
    backgroundColor: interpolateColor(progress.get(), [0, 1], ["transparent", fill]),
    borderColor: interpolateColor(progress.get(), [0, 1], [ring, fill]),
  }));

  const accessibility = decorative
    ? ({ "aria-hidden": true, accessible: false, importantForAccessibility: "no-hide-descendants" } as const)
    : ({
        accessible: true,
        role: "radio",
        "aria-checked": selected,
        "aria-disabled": disabled,
        accessibilityLabel,
      } as const);

  return (
    <Animated.View
      {...accessibility}
      testID={testID}
      className={className}
      style={[
        {
          width: size,
          height: size,
          borderRadius: size / 2,
          borderWidth: 2,
          alignItems: "center",
          justifyContent: "center",
        },
        colours,
      ]}
    >
      <AnimatedCheckmark progress={progress} color={text.onbrand.stronger} size={size} />
    </Animated.View>
  );
}
