export { LiveTranscribeActivationSheet as default } from "#/src/features/live-transcribe/settings/live-transcribe-activation-sheet";
