import { nativeModuleOr } from "../native";
import type { MavuNativeAnalytics as Contract } from "./contract";
import { createNativeAnalytics } from "./phone";

export type * from "./contract";

export const MavuNativeAnalytics = nativeModuleOr<Contract>("MavuNativeAnalytics", createNativeAnalytics);
