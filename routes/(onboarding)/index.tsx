export { OnboardingIndexScreen as default } from "#/src/features/onboarding";
