import type { Subscription } from "../subscription";

export interface NetworkState {
  isConnected: boolean;
  /** Where the phone tells one kind of network from another. */
  type?: string;
}

export interface Network {
  /** Tells at once where the phone is offline already. */
  onChange(listener: (state: NetworkState) => void): Subscription;
}
