export { PhoneScreen as default } from "#/src/features/onboarding/steps/phone/phone-screen";
