import LottieView, { type AnimationObject } from "lottie-react-native";
import type { ComponentRef, Ref } from "react";
import type { VectorPlayerProps } from "./contract";

export type * from "./contract";

export function VectorPlayer({ source, ref, resizeMode = "contain", ...props }: VectorPlayerProps) {
  return (
    <LottieView
      ref={ref as Ref<ComponentRef<typeof LottieView>>}
      source={source as unknown as AnimationObject}
      resizeMode={resizeMode}
      {...props}
    />
  );
}
