export { TranscriptsScreen as default } from "#/src/features/transcripts/list/transcripts-screen";
