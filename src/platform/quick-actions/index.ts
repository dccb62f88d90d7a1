import { nativeModuleOr } from "../native";
import type { MavuQuickActions as Contract } from "./contract";
import { createQuickActions } from "./phone";

export type { QuickActionItem } from "./contract";

export const MavuQuickActions = nativeModuleOr<Contract>("MavuQuickActions", createQuickActions);
