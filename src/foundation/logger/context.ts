/*
 * Supplies the fixed log entries that describe the running app's environment and the phone's
 * platform.
 */
import { Platform } from "react-native";
import { APP_ENV } from "../environment";
import type { LogContext } from "./core";

export const getMavuLogContext = (): LogContext => ({ app: "mavu", environment: APP_ENV });

export const getDeviceLogContext = (): LogContext => ({
  platform: Platform.OS,
  "platform.version": Platform.Version,
});
