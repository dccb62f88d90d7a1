import { Accelerometer } from "expo-sensors";
import type { AccelerometerSeam } from "./contract";

export type { Acceleration } from "./contract";

export const accelerometer: AccelerometerSeam = {
  setUpdateInterval: (milliseconds) => Accelerometer.setUpdateInterval(milliseconds),
  addListener: (listener) => Accelerometer.addListener(listener),
};
