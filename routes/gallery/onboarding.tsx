export { OnboardingKitDemo as default } from "#/src/features/onboarding/kit/demo/onboarding-kit-demo";
