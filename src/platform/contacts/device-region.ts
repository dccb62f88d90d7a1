import { getLocales } from "expo-localization";

export const deviceRegion = (): string => getLocales()[0]?.regionCode ?? "";
