export { E911EmergencyLocationScreen as default } from "#/src/features/emergency-call/emergency-location-screen";
