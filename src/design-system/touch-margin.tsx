import type { PressableProps } from "react-native";

/** A phone reaches beyond a small control by itself. */
export const TouchMargin = (_props: { size: PressableProps["hitSlop"] }) => null;
