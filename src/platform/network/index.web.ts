import { useSyncExternalStore } from "react";
import type { Network } from "./contract";

/** Node, in which tests run, has no `onLine`: it counts as online. */
const isOnline = () => globalThis.navigator?.onLine !== false;

export const network: Network = {
  onChange(listener) {
    const report = () => listener({ isConnected: isOnline() });
    globalThis.addEventListener?.("online", report);
    globalThis.addEventListener?.("offline", report);
    if (!isOnline()) report();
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
    () => !isOnline(),
    () => false,
  );
