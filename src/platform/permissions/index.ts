import { nativeModuleOr } from "#/src/platform/native";
import type { PermissionsModule } from "./contract";
import { createPermissionsStandIn } from "./stand-in";

export * from "./contract";

export const MavuPermissions: PermissionsModule = nativeModuleOr("MavuPermissions", createPermissionsStandIn);
