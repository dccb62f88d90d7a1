import Share from "react-native-share";
import type { ShareSheet } from "./contract";

export const shareSheet: ShareSheet = {
  async open(options) {
    // Android ends most shares as it ends a sheet that was closed, so one that was opened counts as used.
    const { success, message } = await Share.open({ ...options, failOnCancel: false });
    return { target: (success && message) || undefined };
  },
};
