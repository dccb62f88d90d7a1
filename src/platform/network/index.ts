import { addNetworkStateListener, useNetworkState } from "expo-network";
import type { Network } from "./contract";

/** A state that doesn't say whether it is connected counts as offline. */
export const network: Network = {
  onChange: (listener) =>
    addNetworkStateListener(({ isConnected }) => listener({ isConnected: isConnected === true })),
};

/** A state that isn't known yet is no reason to warn anybody. */
export function useIsOffline(): boolean {
  const { isConnected, isInternetReachable } = useNetworkState();
  return isConnected === false || isInternetReachable === false;
}
