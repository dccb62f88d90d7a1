import { nativeModuleOr } from "#/src/platform/native";
import type { MavuRtc as RtcModule } from "./contract";
import { createRtcStandIn } from "./stand-in";

export * from "./contract";

export const MavuRtc: RtcModule = nativeModuleOr("MavuRtc", createRtcStandIn);
