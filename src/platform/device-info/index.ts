import { nativeModuleOr } from "#/src/platform/native";
import type { DeviceInfoModule } from "./contract";
import { createDeviceInfo } from "./phone";

export const MavuDeviceInfo: DeviceInfoModule = nativeModuleOr("MavuDeviceInfo", createDeviceInfo);
