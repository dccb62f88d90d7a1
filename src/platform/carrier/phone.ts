import {
  getCarrierNameAsync,
  getIsoCountryCodeAsync,
  getMobileCountryCodeAsync,
  getMobileNetworkCodeAsync,
} from "expo-cellular";
import { appState } from "#/src/platform/app-state";
import { createListeners } from "#/src/platform/subscription";
import type { DeviceCarrierInfo, MobileCarrierModule } from "./contract";

/** A phone without a usable SIM has none of these facts, and some SIMs lack one. */
const factOf = (reading: Promise<string | null>) =>
  reading.then(
    (fact) => fact || null,
    () => null,
  );

async function readSim(): Promise<DeviceCarrierInfo> {
  const [carrierName, isoCountryCode, mobileCountryCode, mobileNetworkCode] = await Promise.all([
    factOf(getCarrierNameAsync()),
    factOf(getIsoCountryCodeAsync()),
    factOf(getMobileCountryCodeAsync()),
    factOf(getMobileNetworkCodeAsync()),
  ]);
  const isReady = Boolean(carrierName || isoCountryCode || mobileCountryCode);
  return {
    carrierName,
    isoCountryCode,
    mobileCountryCode,
    mobileNetworkCode,
    simState: isReady ? "ready" : "absent",
    phoneType: "unknown",
    slotIndex: null,
    isEmbedded: null,
  };
}

/** The SIM in use, read anew whenever the user comes back to the app. */
export function createCarrier(): MobileCarrierModule {
  let sim: DeviceCarrierInfo | undefined;
  const readings = createListeners();
  const read = async () => {
    sim = await readSim();
    readings.emit();
  };
  void read();
  appState.onChange((state) => state === "active" && void read());

  return {
    getCarrierInfo() {
      if (!sim) throw new Error("The phone has not told of its SIM yet");
      return sim;
    },
    getAllSubscriptions: () => (sim?.simState === "ready" ? [sim] : []),
    onReading(listener) {
      if (sim) listener();
      return readings.add(listener);
    },
  };
}
