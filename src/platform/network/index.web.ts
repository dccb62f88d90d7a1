import { useSyncExternalStore } from "react";
import type { Network } from "./contract";

export const network: Network = {
  onChange(listener) {
    const report = () => listener({ isConnected: navigator.onLine });
    globalThis.addEventListener?.("online", report);
    globalThis.addEventListener?.("offline", report);
    if (!navigator.onLine) report();
    return {
      remove: () => {
        globalThis.removeEventListener?.("online", report);
        globalThis.removeEventListener?.("offline", report);
      },
    };
  },
};

function subscribe(listener: () => void) {
  const subscription = network.onChange(listener);
  return () => subscription.remove();
}

export const useIsOffline = (): boolean =>
  useSyncExternalStore(
    subscribe,
    () => !navigator.onLine,
    () => false,
  );
