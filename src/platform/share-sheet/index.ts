import Share from "react-native-share";
import type { ShareSheet } from "./contract";

export const shareSheet: ShareSheet = {
  async open(options) {
    const { message } = await Share.open({ ...options, failOnCancel: true });
    return { target: message || undefined };
  },
};
