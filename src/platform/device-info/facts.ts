import { MavuDeviceInfo } from ".";
import { systemInfo } from "./system";

/** A phone reports -1 or nonsense for a size it cannot read. */
const toSize = (value: number) =>
  Number.isFinite(value) ? Math.min(Math.max(value, 0), Number.MAX_SAFE_INTEGER) : 0;

export const getUniqueId = () => MavuDeviceInfo.getUniqueId();
export const getIdentifierForVendor = () => MavuDeviceInfo.getIdentifierForVendor();
export const getTotalDiskCapacity = () => toSize(MavuDeviceInfo.getTotalDiskCapacity());
export const getFreeDiskStorage = () => toSize(MavuDeviceInfo.getFreeDiskStorage());
export const getAvailableMemory = () => toSize(MavuDeviceInfo.getAvailableMemory());
export const uses24HourClock = () => MavuDeviceInfo.uses24HourClock();
export const allowsHapticsForRingerMode = () => MavuDeviceInfo.allowsHapticsForRingerMode();

export const {
  getAppVersion,
  getBuildNumber,
  getBundleId,
  getDeviceName,
  getDeviceType,
  getLocales,
  getManufacturer,
  getModelId,
  getOSVersion,
  getScreenHeight,
  getScreenWidth,
  getScreenScale,
  getTimezone,
  getUpdateId,
  getVersionBranch,
  isEmulator,
} = systemInfo;
