export { WelcomeScreen as default } from "#/src/features/onboarding/steps/welcome/welcome-screen";
