import { Vibration } from "react-native";
import { nativeModuleOr } from "../native";
import type { Ringer } from "./contract";

/** The Android side is the project's own, in modules/ringer. */
export const ringer = nativeModuleOr<Ringer>("Ringer", () => ({
  isSilent: () => false,
  play() {},
  stop() {},
  buzz: (ms) => Vibration.vibrate(ms, true),
  stopBuzzing: Vibration.cancel,
}));
