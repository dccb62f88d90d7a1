import type { Ref } from "react";
import type { StyleProp, ViewProps, ViewStyle } from "react-native";

/** A Lottie document, as its JSON is imported. */
export type AnimationDocument = Record<string, unknown> & { layers?: unknown };

export interface ColorFilter {
  /** The name of a layer, followed by names inside it with dots between them. */
  keypath: string;
  color: string;
}

export interface VectorPlayerHandle {
  play(): void;
  reset(): void;
}

export interface VectorPlayerProps extends Omit<ViewProps, "style" | "children"> {
  source: AnimationDocument;
  autoPlay?: boolean;
  loop?: boolean;
  /** From 0 to 1: holds the animation at that point. */
  progress?: number;
  colorFilters?: ColorFilter[];
  resizeMode?: "contain" | "cover";
  onAnimationFinish?: (cancelled: boolean) => void;
  style?: StyleProp<ViewStyle>;
  ref?: Ref<VectorPlayerHandle>;
}
