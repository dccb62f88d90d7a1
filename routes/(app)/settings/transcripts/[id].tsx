export { TranscriptDetailScreen as default } from "#/src/features/transcripts/detail/transcript-detail-screen";
