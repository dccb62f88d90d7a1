import { nativeModuleOr } from "#/src/platform/native";
import type { MavuRtc as RtcModule } from "./contract";
import { createRtc } from "./phone";

export * from "./contract";

export const MavuRtc: RtcModule = nativeModuleOr("MavuRtc", createRtc);
