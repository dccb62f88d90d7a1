import { Children, cloneElement, type ReactElement } from "react";
import type { StyleProp } from "react-native";
import { cn } from "./cn";

interface MergedProps {
  className?: string;
  style?: StyleProp<object>;
  [name: string]: unknown;
}

const isPlain = (style: unknown): style is object => typeof style === "object" && !Array.isArray(style);

function mergeStyles(own: StyleProp<object>, child: StyleProp<object>): StyleProp<object> {
  if (own == null) return child;
  if (child == null) return own;
  return isPlain(own) && isPlain(child) ? { ...own, ...child } : [own, child];
}

/** Hands its props to its only child, whose own props win. */
export function Slot({ children, className, style, ...props }: MergedProps & { children?: unknown }) {
  const child = Children.only(children) as ReactElement<MergedProps>;
  return cloneElement(child, {
    ...props,
    ...child.props,
    className: cn(className, child.props.className),
    style: mergeStyles(style, child.props.style),
  });
}
