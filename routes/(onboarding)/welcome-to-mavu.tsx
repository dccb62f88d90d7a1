export { WelcomeToMavuScreen as default } from "#/src/features/onboarding/steps/final-welcome/welcome-to-mavu-screen";
