/*
 * Builds the record that describes this phone to the backend. Device facts are read afresh on each
 * call, while tokens, permissions and environment come from the caller; two small mappers turn
 * those into the backend's field names.
 */
import type { DeviceBody } from "#/src/api/types";
import {
  getAppVersion,
  getBuildNumber,
  getBundleId,
  getDeviceName,
  getFreeDiskStorage,
  getManufacturer,
  getModelId,
  getOSVersion,
  getTotalDiskCapacity,
  getUniqueId,
  getUpdateId,
  isEmulator,
} from "#/src/platform/device-info/facts";
import { ALL_PERMISSIONS, type PermissionKind, type PermissionRecord } from "#/src/services/permissions";

export interface DeviceTokens {
  deviceToken: string | null;
}

/** The backend knows one permission by another name. */
const keyOf = (kind: PermissionKind) => (kind === "att" ? "app_tracking_transparency" : kind);

/** What the phone doesn't have is left out. */
function mapPermissions(statuses: Partial<PermissionRecord>): Record<string, string> {
  // Walks the known kinds, not the keys of the input, so an unknown key never reaches the backend.
  const mapped: Record<string, string> = {};
  for (const kind of ALL_PERMISSIONS) {
    const status = statuses[kind];
    // A kind without a status is skipped too. With att "granted" and speech_recognition
    // "unavailable" the result is just app_tracking_transparency: "granted".
    if (status && status !== "unavailable") mapped[keyOf(kind)] = status;
  }
  return mapped;
}

const mapTokens = ({ deviceToken }: DeviceTokens) => ({
  apns_token: "",
  fcm_token: deviceToken ?? "",
  apns_voip_token: "",
});

/**
 * A build number that isn't numeric becomes 0: "42" gives 42, while "4a" gives NaN and so 0.
 */
export const buildDevicePayload = (
  tokens: DeviceTokens,
  permissions: PermissionRecord,
  env: string,
): DeviceBody => ({
  device_uid: getUniqueId(),
  device_id: getModelId(),
  name: getDeviceName() ?? "",
  system: "android",
  os_version: getOSVersion(),
  app_version: getAppVersion(),
  app_build_number: Number(getBuildNumber()) || 0,
  manufacturer: getManufacturer(),
  is_emulator: isEmulator(),
  bundle_id: getBundleId(),
  bundle_update_id: getUpdateId(),
  env,
  mac_address: "",
  total_disk_capacity: getTotalDiskCapacity(),
  free_disk_storage: getFreeDiskStorage(),
  active: true,
  permissions: mapPermissions(permissions),
  ...mapTokens(tokens),
});
