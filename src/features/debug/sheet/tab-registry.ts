import { type ComponentType, useSyncExternalStore } from "react";
import { createListeners } from "#/src/platform/subscription";

export interface DebugTabConfig {
  id: string;
  label: string;
  /** Fills its page and scrolls by itself. */
  component: ComponentType;
}

let tabs: readonly DebugTabConfig[] = [];
const registrations = createListeners();

/** The first tab of an id stays. */
export function registerDebugTab(tab: DebugTabConfig): void {
  if (tabs.some(({ id }) => id === tab.id)) return;
  tabs = [...tabs, tab];
  registrations.emit();
}

const getTabs = () => tabs;
const subscribeTabs = (listener: () => void) => registrations.add(listener).remove;

export const useDebugTabs = () => useSyncExternalStore(subscribeTabs, getTabs, getTabs);
