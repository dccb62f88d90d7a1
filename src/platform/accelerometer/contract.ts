import type { Subscription } from "../subscription";

/** Acceleration in units of standard gravity. */
export interface Acceleration {
  x: number;
  y: number;
  z: number;
  /** In seconds. */
  timestamp: number;
}

export interface AccelerometerSeam {
  setUpdateInterval(milliseconds: number): void;
  addListener(listener: (reading: Acceleration) => void): Subscription;
}
