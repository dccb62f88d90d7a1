export { E911EmergencyLocationQuestion } from "./emergency-location-screen";
