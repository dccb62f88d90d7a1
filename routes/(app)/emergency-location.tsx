export { E911EmergencyLocationScreen as default } from "#/src/features/address/screens/emergency-location";
