import { focusManager, onlineManager } from "@tanstack/react-query";
import { useEffect } from "react";
import { clearJwtCache } from "#/src/api/jwt-cache";
import { appState } from "#/src/platform/app-state";
import { network } from "#/src/platform/network";

/** Queries refetch as the app returns to the foreground. */
export function useFocusManagerWiring(): void {
  useEffect(() => {
    const subscription = appState.onChange((state) => focusManager.setFocused(state === "active"));
    return () => subscription.remove();
  }, []);
}

/** Queries wait while the phone is offline. */
export function useOnlineManagerWiring(): void {
  useEffect(() => {
    const subscription = network.onChange(({ isConnected }) => onlineManager.setOnline(isConnected));
    return () => subscription.remove();
  }, []);
  // Offline, the token is remembered as missing. Without this, the requests that have waited would go without one.
  useEffect(() => onlineManager.subscribe((isOnline) => isOnline && clearJwtCache()), []);
}
