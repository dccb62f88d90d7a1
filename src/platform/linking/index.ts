import { Linking as Native } from "react-native";
import type { Linking } from "./contract";

export const linking: Linking = {
  getInitialURL: () => Native.getInitialURL(),
  onURL: (listener) => Native.addEventListener("url", ({ url }) => listener(url)),
  openURL: (url) => Native.openURL(url),
  openSettings: () => Native.openSettings(),
};
