import { CallKind, EmergencyOrigin } from "#/src/features/calls";

export const ADDRESS_SUGGESTIONS_MAX_HEIGHT = 180;
export const RELAY_CALL_KIND = CallKind.Relay;
/** The only origin besides the call-ended screen from which a call for help goes straight out. */
export const EMERGENCY_LOCATION_ORIGIN = EmergencyOrigin.EmergencyLocation;
