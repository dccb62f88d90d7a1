import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { createListeners } from "../subscription";
import type { Acceleration, AccelerometerSeam } from "./contract";

export type { Acceleration };

declare module "#/src/platform/phone" {
  interface PhoneControls {
    motion: {
      /** One firm shake. */
      shake(): void;
      isMeasured(): boolean;
    };
  }
}

const readings = createListeners<Acceleration>();
let listenerCount = 0;

if (HAS_PHONE_CONTROLS) {
  exposeControls("motion", {
    shake() {
      const now = Date.now() / 1000;
      readings.emit({ x: 0, y: 0, z: 1, timestamp: now });
      readings.emit({ x: 3, y: 3, z: 1, timestamp: now + 0.1 });
    },
    isMeasured: () => listenerCount > 0,
  });
}

export const accelerometer: AccelerometerSeam = {
  setUpdateInterval: () => {},
  addListener(listener) {
    const subscription = readings.add(listener);
    listenerCount += 1;
    return {
      remove() {
        listenerCount -= 1;
        subscription.remove();
      },
    };
  },
};
