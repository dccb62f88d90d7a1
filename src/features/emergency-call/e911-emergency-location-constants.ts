import { CallKind, EmergencyOrigin } from "#/src/features/calls";

export const ADDRESS_SUGGESTIONS_MAX_HEIGHT = 180;
export const RELAY_CALL_KIND = CallKind.Relay;
/** Only calls to 911 from here or from the call-ended screen start without asking for the address first. */
export const EMERGENCY_LOCATION_ORIGIN = EmergencyOrigin.EmergencyLocation;
