import { clearInitialURL, getLinkingURL } from "expo-linking";
import { Linking as Native } from "react-native";
import type { Linking } from "./contract";

export const linking: Linking = {
  getInitialURL: async () => getLinkingURL(),
  clearInitialURL,
  onURL: (listener) => Native.addEventListener("url", ({ url }) => listener(url)),
  openURL: (url) => Native.openURL(url),
  openSettings: () => Native.openSettings(),
};
