import { nativeModuleOr } from "../native";
import type { MavuQuickActions as Contract } from "./contract";
import { createStandIn } from "./stand-in";

export type { QuickActionItem } from "./contract";

export const MavuQuickActions = nativeModuleOr<Contract>("MavuQuickActions", createStandIn);
