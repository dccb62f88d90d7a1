import appConfig from "#/app.json";
import type { SystemInfo } from "./contract";

const { version, android } = appConfig.expo;

/** The page plays an Android phone; what a browser knows better, it tells. Node has neither screen nor user agent. */
export const systemInfo: SystemInfo = {
  getApiLevel: () => 36,
  getAppVersion: () => version,
  getBuildNumber: () => "1",
  getBundleId: () => android.package,
  getDeviceName: () => "Browser phone",
  getDeviceType: () => "phone",
  getLocales: () => [...(globalThis.navigator?.languages ?? ["en-US"])],
  getManufacturer: () => "Browser",
  getModelId: () => "Web",
  getOSVersion: () => "16",
  getScreenHeight: () => globalThis.screen?.height ?? 892,
  getScreenWidth: () => globalThis.screen?.width ?? 412,
  getScreenScale: () => globalThis.devicePixelRatio ?? 1,
  getTimezone: () => Intl.DateTimeFormat().resolvedOptions().timeZone,
  getUpdateId: () => null,
  getVersionBranch: () => process.env.EXPO_PUBLIC_VERSION_BRANCH ?? "",
  isEmulator: () => false,
};
