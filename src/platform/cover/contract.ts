import type { ComponentType, ReactNode, RefObject } from "react";
import type { View } from "react-native";

/** For a view over the screens: while it covers them, neither the keyboard nor a screen reader gets below it. */
export type UseCover = (isCovering?: boolean) => RefObject<View | null>;

/** Holds the screens. */
export type CoveredScreens = ComponentType<{ children?: ReactNode }>;
