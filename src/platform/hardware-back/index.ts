import { BackHandler } from "react-native";
import type { HoldBrowserBack, OnHardwareBack } from "./contract";

export const onHardwareBack: OnHardwareBack = (listener) =>
  BackHandler.addEventListener("hardwareBackPress", listener);

export const holdBrowserBack: HoldBrowserBack = () => ({ remove: () => {} });
