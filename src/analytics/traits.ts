import type { Properties } from "./event";

/** The client's own memory: texts under keys, at hand without waiting. */
export interface AnalyticsStorage {
  get(key: string): string | null;
  set(key: string, value: string): void;
  clear(): void;
}

/** The traits whose text differs from the one sent last; what passes is remembered as sent. */
export function filterChangedTraits(traits: Properties, storage: AnalyticsStorage): Record<string, string> {
  const changed: Record<string, string> = {};
  for (const [name, value] of Object.entries(traits)) {
    if (value === undefined) continue;
    const text = String(value);
    if (storage.get(name) === text) continue;
    storage.set(name, text);
    changed[name] = text;
  }
  return changed;
}
