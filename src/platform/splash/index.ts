import * as SplashScreen from "expo-splash-screen";
import type { Splash } from "./contract";

export const splash: Splash = {
  preventAutoHide: () => void SplashScreen.preventAutoHideAsync().catch(() => {}),
  setOptions: SplashScreen.setOptions,
  hide: SplashScreen.hide,
};
