export { AttributionScreen as default } from "#/src/features/onboarding/steps/attribution/attribution-screen";
