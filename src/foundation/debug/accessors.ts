import { useSyncExternalStore } from "react";
import { getFlags, getPanels, isDebuggerEnabled, subscribe } from "./registry";
import { type DebugValues, useDebugStore } from "./store";

const NONE: DebugValues = {};

/** A panel's values as the developer forced them, over its controls' defaults; empty while the debugger is off. */
export function useDebugOverrides(panelId: string): DebugValues {
  const stored = useDebugStore((state) => state.overrides[panelId]);
  const panel = useSyncExternalStore(subscribe, getPanels, getPanels).find(({ id }) => id === panelId);
  if (!isDebuggerEnabled()) return NONE;
  if (!panel) return stored ?? NONE;
  const defaults = panel.controls.filter(({ defaultValue }) => defaultValue !== undefined);
  return { ...Object.fromEntries(defaults.map(({ key, defaultValue }) => [key, defaultValue])), ...stored };
}

/** The developer's choice while the debugger is on, else the flag's registered default. */
export function useFeatureFlag(flagId: string): boolean {
  const stored = useDebugStore((state) => state.flags[flagId]);
  const flag = useSyncExternalStore(subscribe, getFlags, getFlags).find(({ id }) => id === flagId);
  return (isDebuggerEnabled() ? stored : undefined) ?? flag?.defaultValue ?? false;
}
