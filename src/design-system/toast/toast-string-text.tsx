import { useState } from "react";
import type { StyleProp, TextStyle } from "react-native";
import { Text } from "../text";
import { onLineWidths } from "./line-widths";

interface ToastStringTextProps {
  children: string;
  numberOfLines?: number;
  className?: string;
  style?: StyleProp<TextStyle>;
}

/** A wrapped text as wide as its longest line, so that the card around it leaves no empty room. */
export function ToastStringText({ style, ...props }: ToastStringTextProps) {
  const [width, setWidth] = useState<number>();
  const hugLines = (widths: number[]) =>
    setWidth(widths.length > 1 ? Math.ceil(Math.max(...widths)) : undefined);
  return <Text {...props} {...onLineWidths(hugLines)} allowFontScaling={false} style={[style, { width }]} />;
}
