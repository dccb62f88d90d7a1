import type { Subscription } from "../subscription";

export interface Network {
  /** Tells at once where the phone is offline already. */
  onChange(listener: (state: { isConnected: boolean }) => void): Subscription;
}
