export { VoicemailGreetingScreen as default } from "#/src/features/voicemail/greeting/voicemail-greeting-screen";
