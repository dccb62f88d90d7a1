import { useDebugOverrides } from "#/src/foundation/debug";
import { MavuPermissions } from "#/src/platform/permissions";
import { permissionsActions } from "#/src/services/permissions";
import { hasCoordinate } from "./lookup/candidate";
import type { AddressLookupLocation, LookupPosition } from "./lookup/options";

export const LOCATION_DEBUG_PANEL_ID = "location";
export const LOCATION_DEBUG_MODE_KEY = "mockLocation";
export const LOCATION_DEBUG_CUSTOM_LATITUDE_KEY = "customLatitude";
export const LOCATION_DEBUG_CUSTOM_LONGITUDE_KEY = "customLongitude";
export const LOCATION_DEBUG_MODES = ["Off", "NYC", "LA", "TLV", "Custom"] as const;
type LocationDebugMode = (typeof LOCATION_DEBUG_MODES)[number];

export const LOCATION_DEBUG_PRESET_LOCATIONS = {
  NYC: { latitude: 40.741848, longitude: -73.989191, countryCode: "US" },
  LA: { latitude: 34.009054, longitude: -118.497812, countryCode: "US" },
  TLV: { latitude: 32.064686, longitude: 34.785529, countryCode: "IL" },
} as const;

type Overrides = Record<string, unknown>;

const modeOf = (overrides: Overrides): LocationDebugMode =>
  LOCATION_DEBUG_MODES.find((mode) => mode === overrides[LOCATION_DEBUG_MODE_KEY]) ?? "Off";

function coordinateOf(value: unknown, limit: number): number | undefined {
  const coordinate = typeof value === "string" ? Number.parseFloat(value) : Number.NaN;
  return hasCoordinate(coordinate) && Math.abs(coordinate) <= limit ? coordinate : undefined;
}

export const isDebugLocationOverrideSelected = (overrides: Overrides) => modeOf(overrides) !== "Off";

/** The location that a tester has chosen; null without one, and for invalid coordinates. */
export function resolveDebugLocationOverride(overrides: Overrides): LookupPosition | null {
  const mode = modeOf(overrides);
  if (mode === "Off") return null;
  if (mode !== "Custom") return LOCATION_DEBUG_PRESET_LOCATIONS[mode];
  const latitude = coordinateOf(overrides[LOCATION_DEBUG_CUSTOM_LATITUDE_KEY], 90);
  const longitude = coordinateOf(overrides[LOCATION_DEBUG_CUSTOM_LONGITUDE_KEY], 180);
  return latitude === undefined || longitude === undefined ? null : { latitude, longitude };
}

/** The phone's location, or the one that a tester has chosen in its place. */
export function useLookupLocation(): AddressLookupLocation {
  const overrides = useDebugOverrides(LOCATION_DEBUG_PANEL_ID);
  return {
    requestPermission: () => permissionsActions.request("location"),
    getCurrentLocation: async () =>
      isDebugLocationOverrideSelected(overrides)
        ? resolveDebugLocationOverride(overrides)
        : MavuPermissions.getCurrentLocation(),
    openSettings: () => MavuPermissions.openSettings(),
  };
}
