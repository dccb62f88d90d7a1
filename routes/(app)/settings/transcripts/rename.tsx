export { RenameTranscriptSheetScreen as default } from "#/src/features/transcripts/rename/rename-transcript-sheet-screen";
