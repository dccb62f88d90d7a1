export { TranscribeScreen as default } from "#/src/features/live-transcribe/transcribe-screen";
