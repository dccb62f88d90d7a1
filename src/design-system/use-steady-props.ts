import { useLayoutEffect, useRef, useState } from "react";

type Callback = (...values: unknown[]) => void;

const isSame = (a: unknown, b: unknown): boolean => {
  if (Object.is(a, b)) return true;
  if (typeof a !== "object" || typeof b !== "object" || a === null || b === null) return false;
  const names = Object.keys(a);
  return (
    names.length === Object.keys(b).length &&
    names.every((name) => isSame(a[name as keyof typeof a], b[name as keyof typeof b]))
  );
};

/**
 * Answers the same props object, with the same functions in it, until its data change. Thus a call's screen or a long
 * list isn't rendered again just because its parent has made new props with the same content.
 */
export function useSteadyProps<Props extends object>(props: Props): Props {
  const latest = useRef<Props>(props);
  useLayoutEffect(() => {
    latest.current = props;
  });
  const [callbacks] = useState(() => new Map<string, Callback>());
  const callbackOf = (name: string): Callback => {
    const callback =
      callbacks.get(name) ??
      ((...values) => (latest.current as Record<string, Callback | undefined>)[name]?.(...values));
    callbacks.set(name, callback);
    return callback;
  };
  const next = Object.fromEntries(
    Object.entries(props).map(([name, value]) => [
      name,
      typeof value === "function" ? callbackOf(name) : value,
    ]),
  ) as Props;
  const [steady, setSteady] = useState(next);
  if (isSame(steady, next)) return steady;
  setSteady(next);
  return next;
}
