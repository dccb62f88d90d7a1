export { PhoneScreen as default } from "#/src/features/onboarding";
