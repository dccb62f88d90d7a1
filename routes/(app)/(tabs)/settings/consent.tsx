export { ConsentScreen as default } from "#/src/features/compliance/consent/consent-screen";
