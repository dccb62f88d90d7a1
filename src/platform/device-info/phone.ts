import * as Device from "expo-device";
import { Paths } from "expo-file-system";
import { getCalendars } from "expo-localization";
import { ringer } from "../ringer";
import type { DeviceInfoModule } from "./contract";
import { readInstallationId } from "./installation-id";

export function createDeviceInfo(): DeviceInfoModule {
  const id = readInstallationId();
  return {
    getUniqueId: () => id,
    getIdentifierForVendor: () => null,
    getTotalDiskCapacity: () => Paths.totalDiskSpace,
    getFreeDiskStorage: () => Paths.availableDiskSpace,
    getAvailableMemory: () => Device.totalMemory ?? 0,
    uses24HourClock: () => getCalendars()[0]?.uses24hourClock ?? false,
    allowsHapticsForRingerMode: () => !ringer.isSilent(),
  };
}
