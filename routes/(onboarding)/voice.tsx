export { VoiceScreen as default } from "#/src/features/onboarding/steps/preferences/voice-screen";
