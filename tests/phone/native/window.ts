import type { Played } from "./expo-modules";
import type { Host } from "./host";
import { later } from "./runtime";

/** As ExpoKeepAwakeManager: who asks is remembered by the app, but it is its window that keeps the screen on. */
export function createWindow(host: Host) {
  const askers = new Set<string>();
  let window: { isKeptOn: boolean } | undefined = { isKeptOn: false };
  function openWindow() {
    if (!window) throw new Error("The current activity is no longer available");
    return window;
  }

  const modules: Record<string, Played> = {
    ExpoKeepAwake: {
      activate: (tag: string) =>
        later(host, () => {
          const current = openWindow();
          if (askers.size === 0) current.isKeptOn = true;
          askers.add(tag);
        }),
      deactivate: (tag: string) =>
        later(host, () => {
          const current = openWindow();
          askers.delete(tag);
          if (askers.size === 0) current.isKeptOn = false;
        }),
    },
  };
  return {
    modules,
    /** Whether the phone leaves its screen on though nobody touches it. */
    isKeptOn: () => window?.isKeptOn === true,
    open() {
      window = { isKeptOn: false };
    },
    close() {
      window = undefined;
    },
  };
}
