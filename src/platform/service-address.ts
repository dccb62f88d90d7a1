import { Platform } from "react-native";

/** Without a setting, the page's own host in a browser; on a phone, the port that `npm run android` leads to this machine. */
export const SERVICE_URL =
  process.env.EXPO_PUBLIC_SERVICE_URL ||
  (Platform.OS === "web" && globalThis.location ? globalThis.location.origin : "http://localhost:8787");

export const API_URL = process.env.EXPO_PUBLIC_API_URL || SERVICE_URL;
