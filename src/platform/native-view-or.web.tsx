import type { ComponentType } from "react";

/** A browser has no native views. */
export function nativeViewOr<P extends object>(
  _name: string,
  Component: ComponentType<P>,
  _toNative?: (props: P) => object,
): ComponentType<P> {
  return Component;
}
