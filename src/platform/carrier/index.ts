import { nativeModuleOr } from "#/src/platform/native";
import type { MobileCarrierModule } from "./contract";
import { createCarrierStandIn } from "./stand-in";

export type { DeviceCarrierInfo } from "./contract";

export const MavuMobileCarrierModule: MobileCarrierModule = nativeModuleOr(
  "MavuMobileCarrierModule",
  createCarrierStandIn,
);
