export { OnboardingIndexScreen } from "./shell/index-screen";
export { OnboardingLayout } from "./shell/onboarding-layout";
export { CountryPickerScreen } from "./steps/country-picker/country-picker-screen";
export { OtpScreen } from "./steps/otp/otp-screen";
export { PhoneScreen } from "./steps/phone/phone-screen";
