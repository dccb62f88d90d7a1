export { VoicemailDetailScreen as default } from "#/src/features/voicemail/detail/voicemail-detail-screen";
