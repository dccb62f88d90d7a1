import { requireNativeView } from "expo";
import type { ComponentType } from "react";

type Props = Record<string, unknown>;

const isLinked = (name: string) => {
  const { expo } = globalThis as { expo?: { getViewConfig?(name: string): unknown } };
  return Boolean(expo?.getViewConfig?.(name));
};

/** Native events come wrapped; the app's handlers take the plain record. */
function unwrapEvents(props: object): Props {
  return Object.fromEntries(
    Object.entries(props).map(([name, value]) =>
      /^on[A-Z]/.test(name) && typeof value === "function"
        ? [name, (event?: { nativeEvent?: unknown }) => value(event?.nativeEvent ?? event)]
        : [name, value],
    ),
  );
}

/** The phone's own view of that name where it is linked into the app, else the component written here. */
export function nativeViewOr<P extends object>(
  name: string,
  Component: ComponentType<P>,
  /** What the native view takes in another form. */
  toNative: (props: P) => object = (props) => props,
): ComponentType<P> {
  if (!isLinked(name)) return Component;
  const NativeView = requireNativeView<Props>(name);
  return function LinkedView(props: P) {
    return <NativeView {...unwrapEvents(toNative(props))} />;
  };
}
