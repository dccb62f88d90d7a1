import { getLocales } from "expo-localization";
import { appState } from "#/src/platform/app-state";

const readRegion = (): string => getLocales()[0]?.regionCode ?? "";

/** Asked for each number of a long history, while the phone takes longer to tell it than a number to be read. */
let region = readRegion();
// The phone's settings lie outside the app.
appState.onChange(() => {
  region = readRegion();
});

export const deviceRegion = (): string => region;
