import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import type { DeviceCarrierInfo, MobileCarrierModule } from "./contract";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    carrier: {
      /** Another SIM, or other facts about this one; the app reads them at its next look. */
      set(facts: Partial<DeviceCarrierInfo>): void;
      removeSim(): void;
    };
  }
}

const SIM: DeviceCarrierInfo = {
  carrierName: "Home Mobile",
  isoCountryCode: "us",
  mobileCountryCode: "310",
  mobileNetworkCode: "260",
  simState: "ready",
  phoneType: "gsm",
  slotIndex: 0,
  isEmbedded: false,
};

const NO_SIM: DeviceCarrierInfo = {
  carrierName: null,
  isoCountryCode: null,
  mobileCountryCode: null,
  mobileNetworkCode: null,
  simState: "absent",
  phoneType: "none",
  slotIndex: null,
  isEmbedded: null,
};

export function createCarrier(): MobileCarrierModule {
  let sim = SIM;
  if (HAS_PHONE_CONTROLS) {
    exposeControls("carrier", {
      set: (facts) => {
        sim = { ...sim, ...facts };
      },
      removeSim: () => {
        sim = NO_SIM;
      },
    });
  }
  return {
    getCarrierInfo: () => sim,
    getAllSubscriptions: () => (sim === NO_SIM ? [] : [sim]),
  };
}
