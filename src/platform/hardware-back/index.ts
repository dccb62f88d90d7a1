import { BackHandler } from "react-native";
import type { OnHardwareBack } from "./contract";

export const onHardwareBack: OnHardwareBack = (listener) =>
  BackHandler.addEventListener("hardwareBackPress", listener);
