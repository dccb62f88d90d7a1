import { nativeModuleOr } from "#/src/platform/native";
import type { PermissionsModule } from "./contract";
import { createPermissions } from "./phone";

export * from "./contract";

export const MavuPermissions: PermissionsModule = nativeModuleOr("MavuPermissions", createPermissions);
