import { nativeModuleOr } from "#/src/platform/native";
import type { DeviceInfoModule } from "./contract";
import { createDeviceInfoStandIn } from "./stand-in";

export const MavuDeviceInfo: DeviceInfoModule = nativeModuleOr("MavuDeviceInfo", createDeviceInfoStandIn);
