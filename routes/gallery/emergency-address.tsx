export { EmergencyAddressDemo as default } from "#/src/features/address/screens/emergency-address/demo";
