export { OtpScreen as default } from "#/src/features/onboarding";
