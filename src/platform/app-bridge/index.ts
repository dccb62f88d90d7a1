import { nativeModuleOr } from "../native";
import type { MavuAppBridge as Contract, LaunchArgs } from "./contract";
import { createAppBridge } from "./phone";

export const MavuAppBridge = nativeModuleOr<Contract>("MavuAppBridge", createAppBridge);

export const getLaunchArgs = (): LaunchArgs => MavuAppBridge.getLaunchArgs?.() ?? {};
