import { nativeModuleOr } from "../native";
import type { MavuNativeAnalytics as Contract } from "./contract";
import { createStandIn } from "./stand-in";

export type * from "./contract";

export const MavuNativeAnalytics = nativeModuleOr<Contract>("MavuNativeAnalytics", createStandIn);
