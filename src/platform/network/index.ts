import {
  addNetworkStateListener,
  getNetworkStateAsync,
  type NetworkState,
  useNetworkState,
} from "expo-network";
import type { Network } from "./contract";

export const network: Network = {
  onChange(listener) {
    // A state that doesn't say whether it is connected counts as offline.
    const report = ({ isConnected, type }: NetworkState) =>
      listener({ isConnected: isConnected === true, type });
    const subscription = addNetworkStateListener(report);
    let isListening = true;
    const reportOffline = async () => {
      const state = await getNetworkStateAsync();
      if (isListening && state.isConnected === false) report(state);
    };
    reportOffline().catch(() => {});
    return {
      remove() {
        isListening = false;
        subscription.remove();
      },
    };
  },
};

/** False while the state isn't known yet: that is no reason for a warning. */
export function useIsOffline(): boolean {
  const { isConnected, isInternetReachable } = useNetworkState();
  return isConnected === false || isInternetReachable === false;
}
