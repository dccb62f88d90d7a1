import { type ComponentType, useSyncExternalStore } from "react";

export interface DebugTabConfig {
  id: string;
  label: string;
  /** Fills its page and scrolls by itself. */
  component: ComponentType;
}

let tabs: readonly DebugTabConfig[] = [];
let listeners: readonly (() => void)[] = [];

/** The first tab of an id stays. */
export function registerDebugTab(tab: DebugTabConfig): void {
  if (tabs.some(({ id }) => id === tab.id)) return;
  tabs = [...tabs, tab];
  for (const listener of listeners) listener();
}

const getTabs = () => tabs;

function subscribeTabs(listener: () => void): () => void {
  listeners = [...listeners, listener];
  return () => {
    listeners = listeners.filter((other) => other !== listener);
  };
}

export const useDebugTabs = () => useSyncExternalStore(subscribeTabs, getTabs, getTabs);
