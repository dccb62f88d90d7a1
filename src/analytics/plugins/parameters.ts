import type { Properties } from "../event";

/** No ad network takes more with one event. */
const MAX_PARAMETERS = 25;

/** The first entries that pass `clean`, which may rename them and answers with nothing to leave one out. */
export function takeParameters<Value>(
  properties: Properties,
  clean: (key: string, value: unknown) => readonly [key: string, value: Value] | undefined,
): Record<string, Value> {
  const taken = new Map<string, Value>();
  for (const [key, value] of Object.entries(properties)) {
    if (taken.size >= MAX_PARAMETERS) break;
    const entry = clean(key, value);
    if (entry) taken.set(...entry);
  }
  return Object.fromEntries(taken);
}

export const firstEntries = (properties: Properties): Properties =>
  Object.fromEntries(Object.entries(properties).slice(0, MAX_PARAMETERS));

/** Calls `apply` only when the value differs from the one applied last. */
export function createOnChange<Value>(apply: (value: Value) => Promise<void>) {
  let applied: string | undefined;
  return async (value: Value): Promise<void> => {
    const text = JSON.stringify(value);
    if (text === applied) return;
    applied = text;
    await apply(value);
  };
}
