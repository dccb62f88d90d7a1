import {
  Accuracy,
  getCurrentPositionAsync,
  getForegroundPermissionsAsync,
  getLastKnownPositionAsync,
  type LocationObject,
  reverseGeocodeAsync,
} from "expo-location";
import { withTimeout } from "#/packages/core/with-timeout";
import type { DeviceLocation } from "./contract";

/** A last known position must be accurate enough to find the house, and recent enough for a user on the move. */
const GOOD_ENOUGH = { maxAge: 60_000, requiredAccuracy: 50 };
/** In metres. A less accurate position could lead to a stranger's house. */
const VAGUEST_USABLE = 100;
const COUNTRY_TIMEOUT_MS = 1500;

async function findCountry({ coords }: LocationObject): Promise<string | undefined> {
  try {
    const places = await withTimeout(reverseGeocodeAsync(coords), COUNTRY_TIMEOUT_MS, "no place in time");
    return places[0]?.isoCountryCode ?? undefined;
  } catch {
    // Not every phone knows places, and the position is what matters.
    return undefined;
  }
}

/** Null where the phone may not tell, cannot find itself or knows only roughly where it is. */
export async function getCurrentLocation(): Promise<DeviceLocation | null> {
  if (!(await getForegroundPermissionsAsync()).granted) return null;
  try {
    const position =
      (await getLastKnownPositionAsync(GOOD_ENOUGH)) ??
      (await getCurrentPositionAsync({ accuracy: Accuracy.High }));
    const { latitude, longitude, accuracy } = position.coords;
    if (accuracy === null || accuracy > VAGUEST_USABLE) return null;
    return { latitude, longitude, countryCode: await findCountry(position) };
  } catch {
    return null;
  }
}
