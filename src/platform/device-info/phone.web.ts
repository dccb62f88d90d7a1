import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import type { DeviceInfoModule } from "./contract";
import { readInstallationId } from "./installation-id";

const GIB = 1024 ** 3;

interface DeviceFacts {
  totalDiskCapacity: number;
  freeDiskStorage: number;
  availableMemory: number;
  uses24HourClock: boolean;
  allowsHaptics: boolean;
}

declare module "#/src/platform/phone" {
  interface PhoneControls {
    deviceInfo: { set(changes: Partial<DeviceFacts>): void };
  }
}

export function createDeviceInfo(): DeviceInfoModule {
  const id = readInstallationId();
  const facts: DeviceFacts = {
    totalDiskCapacity: 128 * GIB,
    freeDiskStorage: 64 * GIB,
    availableMemory: 4 * GIB,
    uses24HourClock: !new Intl.DateTimeFormat(undefined, { hour: "numeric" }).resolvedOptions().hour12,
    allowsHaptics: true,
  };
  if (HAS_PHONE_CONTROLS) {
    exposeControls("deviceInfo", { set: (changes) => void Object.assign(facts, changes) });
  }
  return {
    getUniqueId: () => id,
    getIdentifierForVendor: () => null,
    getTotalDiskCapacity: () => facts.totalDiskCapacity,
    getFreeDiskStorage: () => facts.freeDiskStorage,
    getAvailableMemory: () => facts.availableMemory,
    uses24HourClock: () => facts.uses24HourClock,
    allowsHapticsForRingerMode: () => facts.allowsHaptics,
  };
}
