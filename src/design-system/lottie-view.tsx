import { useEffect, useEffectEvent } from "react";
import { Image, type ImageSourcePropType, type StyleProp, View, type ViewStyle } from "react-native";
import { type AnimationDocument, type ColorFilter, VectorPlayer } from "#/src/platform/vector-player";
import { useReducedMotion } from "#/src/platform/window";

const DECORATION = {
  accessible: false,
  "aria-hidden": true,
  importantForAccessibility: "no-hide-descendants",
} as const;

interface LottieViewProps {
  source: AnimationDocument;
  autoPlay?: boolean;
  loop?: boolean;
  /** Called at once under reduced motion, so that nobody waits for an end that never comes. */
  onAnimationFinish?: (cancelled: boolean) => void;
  style?: StyleProp<ViewStyle>;
  /** Shown under reduced motion in place of the animation's last frame. */
  reducedMotionPoster?: ImageSourcePropType;
  /** Without it the animation is decoration. */
  accessibilityLabel?: string;
  colorFilters?: ColorFilter[];
  testID?: string;
}

export function LottieView({
  source,
  autoPlay = true,
  loop = false,
  onAnimationFinish,
  style,
  reducedMotionPoster,
  accessibilityLabel,
  colorFilters,
  testID,
}: LottieViewProps) {
  const reducedMotion = useReducedMotion();
  const finish = useEffectEvent(() => onAnimationFinish?.(false));
  useEffect(() => {
    if (reducedMotion) finish();
  }, [reducedMotion]);

  const view = {
    style,
    testID,
    ...(accessibilityLabel
      ? ({ accessible: true, role: "img", accessibilityLabel, importantForAccessibility: "yes" } as const)
      : DECORATION),
  };

  if (reducedMotion && reducedMotionPoster)
    return (
      <View {...view}>
        <Image source={reducedMotionPoster} resizeMode="contain" style={{ width: "100%", height: "100%" }} />
      </View>
    );
  if (reducedMotion)
    return (
      <VectorPlayer
        {...view}
        source={source}
        progress={1}
        autoPlay={false}
        loop={false}
        colorFilters={colorFilters}
      />
    );
  return (
    <VectorPlayer
      {...view}
      source={source}
      autoPlay={autoPlay}
      loop={loop}
      onAnimationFinish={onAnimationFinish}
      colorFilters={colorFilters}
    />
  );
}
