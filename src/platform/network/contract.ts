import type { Subscription } from "../subscription";

export interface NetworkState {
  isConnected: boolean;
  /** The kind of network, such as Wi-Fi, where the phone tells it. */
  type?: string;
}

export interface Network {
  /** Also calls the listener at once if the phone is already offline. */
  onChange(listener: (state: NetworkState) => void): Subscription;
}
