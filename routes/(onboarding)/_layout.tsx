export { OnboardingLayout as default } from "#/src/features/onboarding";

export const unstable_settings = { initialRouteName: "index" };
