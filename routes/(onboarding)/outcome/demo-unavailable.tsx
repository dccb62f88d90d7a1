export { DemoUnavailableScreen as default } from "#/src/features/onboarding/steps/account-type/demo-unavailable-screen";
