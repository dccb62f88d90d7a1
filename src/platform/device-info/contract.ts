/** Facts that only the phone's own module knows. Sizes are in bytes. */
export interface DeviceInfoModule {
  /** Stays the same for this installation. */
  getUniqueId(): string;
  getIdentifierForVendor(): string | null;
  getTotalDiskCapacity(): number;
  getFreeDiskStorage(): number;
  getAvailableMemory(): number;
  uses24HourClock(): boolean;
  allowsHapticsForRingerMode(): boolean;
}

/** What any system tells about the phone and the installed build. */
export interface SystemInfo {
  /** Android's number of its own interfaces, which tells what the system can do. */
  getApiLevel(): number;
  getAppVersion(): string;
  getBuildNumber(): string;
  getBundleId(): string;
  getDeviceName(): string | null;
  getDeviceType(): string;
  getLocales(): string[];
  getManufacturer(): string;
  getModelId(): string;
  getOSVersion(): string;
  getScreenHeight(): number;
  getScreenWidth(): number;
  getScreenScale(): number;
  getTimezone(): string;
  getUpdateId(): string | null;
  getVersionBranch(): string;
  isEmulator(): boolean;
}
