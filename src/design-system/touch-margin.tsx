import type { PressableProps } from "react-native";

/** Nothing to draw on a phone, where `hitSlop` itself enlarges the area of a control. */
export const TouchMargin = (_props: { size: PressableProps["hitSlop"] }) => null;
