import type { ComponentType } from "react";

/** A browser has no native views. */
export function nativeViewOr<P extends object>(_name: string, Component: ComponentType<P>): ComponentType<P> {
  return Component;
}
