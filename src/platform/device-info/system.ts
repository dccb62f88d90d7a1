import * as Application from "expo-application";
import * as Device from "expo-device";
import { getCalendars, getLocales } from "expo-localization";
import { updateId } from "expo-updates";
import { Dimensions, Platform } from "react-native";
import type { SystemInfo } from "./contract";

const screen = () => Dimensions.get("screen");

export const systemInfo: SystemInfo = {
  getApiLevel: () => Number.parseInt(String(Platform.Version), 10),
  getAppVersion: () => Application.nativeApplicationVersion ?? "",
  getBuildNumber: () => Application.nativeBuildVersion ?? "",
  getBundleId: () => Application.applicationId ?? "",
  getDeviceName: () => Device.deviceName,
  getDeviceType: () => Device.DeviceType[Device.deviceType ?? Device.DeviceType.UNKNOWN].toLowerCase(),
  getLocales: () => getLocales().map(({ languageTag }) => languageTag),
  getManufacturer: () => Device.manufacturer ?? "",
  getModelId: () => Device.modelName ?? "",
  getOSVersion: () => Device.osVersion ?? "",
  getScreenHeight: () => screen().height,
  getScreenWidth: () => screen().width,
  getScreenScale: () => screen().scale,
  getTimezone: () => getCalendars()[0]?.timeZone ?? "UTC",
  getUpdateId: () => updateId,
  getVersionBranch: () => process.env.EXPO_PUBLIC_VERSION_BRANCH ?? "",
  isEmulator: () => !Device.isDevice,
};
