export { CommunicationPreferenceScreen as default } from "#/src/features/onboarding/steps/preferences/communication-preference-screen";
