import { Platform } from "react-native";

/** Without a setting, the page's own host in a browser, and the development machine from an Android emulator. */
export const SERVICE_URL =
  process.env.EXPO_PUBLIC_SERVICE_URL ||
  (Platform.OS === "web" && globalThis.location ? globalThis.location.origin : "http://10.0.2.2:8787");

export const API_URL = process.env.EXPO_PUBLIC_API_URL || SERVICE_URL;
