import { addNetworkStateListener } from "expo-network";
import type { Network } from "./contract";

/** A state that doesn't say whether it is connected counts as offline. */
export const network: Network = {
  onChange: (listener) =>
    addNetworkStateListener(({ isConnected }) => listener({ isConnected: isConnected === true })),
};
