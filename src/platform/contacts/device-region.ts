import { getLocales } from "expo-localization";
import { appState } from "#/src/platform/app-state";

const readRegion = (): string => getLocales()[0]?.regionCode ?? "";

/** Kept here, since asking the phone is slow and a long history needs the region once per number. */
let region = readRegion();
// The user may have changed the region in the phone's settings.
appState.onChange(() => {
  region = readRegion();
});

export const deviceRegion = (): string => region;
