export { validateEmail } from "./auth/validators";
export { OnboardingFlow } from "./machine/flow";
export { OnboardingIndexScreen } from "./shell/index-screen";
export { OnboardingLayout } from "./shell/onboarding-layout";
