/*
 * Describes the mock location panel and keeps its three values in step: the mode and the two
 * coordinate texts. A change to one control yields an object that can carry the others too, so
 * picking a place fills in both coordinates and typing a coordinate switches the mode to "Custom".
 */
import {
  isDebugLocationOverrideSelected,
  LOCATION_DEBUG_CUSTOM_LATITUDE_KEY,
  LOCATION_DEBUG_CUSTOM_LONGITUDE_KEY,
  LOCATION_DEBUG_MODE_KEY,
  LOCATION_DEBUG_MODES,
  LOCATION_DEBUG_PANEL_ID,
  LOCATION_DEBUG_PRESET_LOCATIONS,
} from "#/src/features/address";
import type { DebugPanel } from "#/src/foundation/debug";

type Values = Readonly<Record<string, unknown>>;

/** Both coordinates as texts, when the mode is one of the known places. */
function coordinatesOf(mode: unknown): Values {
  // Checks own keys only, so a mode such as "toString" isn't taken for a place through the
  // prototype. The empty result adds nothing when spread into a change.
  if (typeof mode !== "string" || !Object.hasOwn(LOCATION_DEBUG_PRESET_LOCATIONS, mode)) return {};
  const place = LOCATION_DEBUG_PRESET_LOCATIONS[mode as keyof typeof LOCATION_DEBUG_PRESET_LOCATIONS];
  // The coordinate controls are text fields, so a latitude of 52.5 is passed on as "52.5".
  return {
    [LOCATION_DEBUG_CUSTOM_LATITUDE_KEY]: String(place.latitude),
    [LOCATION_DEBUG_CUSTOM_LONGITUDE_KEY]: String(place.longitude),
  };
}

/**
 * Blanks both coordinates explicitly, unlike an empty object, which would leave them out of the
 * change.
 */
const NOWHERE = { [LOCATION_DEBUG_CUSTOM_LATITUDE_KEY]: "", [LOCATION_DEBUG_CUSTOM_LONGITUDE_KEY]: "" };

/** "Custom" starts from the place chosen before. */
function getMockLocationValueChange(mode: unknown, values: Values): Values {
  // For "Custom" the lookup uses the mode still held in values, which is the one before this
  // change. Coming from a known place, its coordinates become the starting texts; otherwise the
  // change holds the mode alone.
  const coordinates =
    mode === "Off" ? NOWHERE : coordinatesOf(mode === "Custom" ? values[LOCATION_DEBUG_MODE_KEY] : mode);
  return { [LOCATION_DEBUG_MODE_KEY]: mode, ...coordinates };
}

/**
 * The spread order matters: the typed text must come last to win over the place's own coordinate.
 * With a place at 10 and 20 selected, typing "11" as latitude gives mode "Custom", latitude "11"
 * and longitude "20".
 */
const coordinateChange = (key: string) => (text: unknown, values: Values) => ({
  ...coordinatesOf(values[LOCATION_DEBUG_MODE_KEY]),
  [LOCATION_DEBUG_MODE_KEY]: "Custom",
  [key]: text,
});

const getLatitudeValueChange = coordinateChange(LOCATION_DEBUG_CUSTOM_LATITUDE_KEY);
const getLongitudeValueChange = coordinateChange(LOCATION_DEBUG_CUSTOM_LONGITUDE_KEY);

export const locationPanel: DebugPanel = {
  id: LOCATION_DEBUG_PANEL_ID,
  label: "Location",
  controls: [
    {
      key: LOCATION_DEBUG_MODE_KEY,
      label: "Mock location",
      type: "picker",
      options: LOCATION_DEBUG_MODES,
      defaultValue: "Off",
      getValueChange: getMockLocationValueChange,
    },
    {
      key: LOCATION_DEBUG_CUSTOM_LATITUDE_KEY,
      label: "Custom latitude",
      type: "text",
      defaultValue: "",
      visibleWhen: isDebugLocationOverrideSelected,
      getValueChange: getLatitudeValueChange,
    },
    {
      key: LOCATION_DEBUG_CUSTOM_LONGITUDE_KEY,
      label: "Custom longitude",
      type: "text",
      defaultValue: "",
      visibleWhen: isDebugLocationOverrideSelected,
      getValueChange: getLongitudeValueChange,
    },
  ],
};
