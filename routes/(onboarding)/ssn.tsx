export { SsnScreen as default } from "#/src/features/onboarding/steps/ssn/ssn-screen";
