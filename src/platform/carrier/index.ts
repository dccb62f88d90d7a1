import { nativeModuleOr } from "#/src/platform/native";
import type { MobileCarrierModule } from "./contract";
import { createCarrier } from "./phone";

export type { DeviceCarrierInfo } from "./contract";

export const MavuMobileCarrierModule: MobileCarrierModule = nativeModuleOr(
  "MavuMobileCarrierModule",
  createCarrier,
);
