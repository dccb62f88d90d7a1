import { type PressableProps, View } from "react-native";

/** A browser takes no `hitSlop`: this part of a control reaches out beyond it. */
export function TouchMargin({ size }: { size: PressableProps["hitSlop"] }) {
  if (!size) return null;
  const {
    top = 0,
    right = 0,
    bottom = 0,
    left = 0,
  } = typeof size === "number" ? { top: size, right: size, bottom: size, left: size } : size;
  return <View style={{ position: "absolute", top: -top, right: -right, bottom: -bottom, left: -left }} />;
}
