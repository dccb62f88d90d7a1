export { LiveTranscribeScreen as default } from "#/src/features/live-transcribe/settings/live-transcribe-screen";
