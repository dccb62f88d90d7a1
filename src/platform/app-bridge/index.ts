import { nativeModuleOr } from "../native";
import type { MavuAppBridge as Contract, LaunchArgs } from "./contract";
import { createStandIn } from "./stand-in";

export const MavuAppBridge = nativeModuleOr<Contract>("MavuAppBridge", createStandIn);

export const getLaunchArgs = (): LaunchArgs => MavuAppBridge.getLaunchArgs?.() ?? {};
