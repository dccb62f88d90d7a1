export { PrivacyScreen as default } from "#/src/features/compliance/consent/privacy-screen";
