import type { Subscription } from "../subscription";

export interface Network {
  onChange(listener: (state: { isConnected: boolean }) => void): Subscription;
}
