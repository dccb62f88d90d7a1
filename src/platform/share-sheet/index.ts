import Share from "react-native-share";
import type { ShareSheet } from "./contract";

export const shareSheet: ShareSheet = {
  async open(options) {
    // Android reports most shares as cancelled, so a sheet that could be opened counts as used.
    const { success, message } = await Share.open({ ...options, failOnCancel: false });
    return { target: (success && message) || undefined };
  },
};
