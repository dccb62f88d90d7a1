export { VoicemailScreen as default } from "#/src/features/voicemail/list/voicemail-screen";
