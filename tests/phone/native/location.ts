import type { Played } from "./expo-modules";
import type { Host } from "./host";
import { later } from "./runtime";

const HERE = { latitude: 40.7536, longitude: -73.9832, accuracy: 12 };
/** What an app gets that may know the position only roughly: a point somewhere around. */
const ROUGHLY_HERE = { latitude: 40.7461, longitude: -73.9696, accuracy: 2000 };

export function createLocation(host: Host): Played {
  const isGranted = (name: string) => host.isGranted(`android.permission.ACCESS_${name}_LOCATION`);
  const accuracy = () => (isGranted("FINE") ? "fine" : isGranted("COARSE") ? "coarse" : "none");
  return {
    getForegroundPermissionsAsync: () =>
      later(host, () => ({ granted: accuracy() !== "none", android: { accuracy: accuracy() } })),
    getLastKnownPositionAsync: () => later(host, () => null),
    getCurrentPositionAsync: () =>
      later(host, () => {
        if (accuracy() === "none") throw new Error("Not authorized to use location services");
        return { coords: accuracy() === "fine" ? HERE : ROUGHLY_HERE, timestamp: Date.now() };
      }),
    reverseGeocodeAsync: () => later(host, () => [{ isoCountryCode: "US" }]),
  };
}
