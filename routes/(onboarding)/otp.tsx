export { OtpScreen as default } from "#/src/features/onboarding/steps/otp/otp-screen";
