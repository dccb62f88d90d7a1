export { NameCaptureScreen as default } from "#/src/features/onboarding/steps/name/name-capture-screen";
