export { HearingDeviceScreen as default } from "#/src/features/onboarding/steps/preferences/hearing-device-screen";
