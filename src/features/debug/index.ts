export { DebugOverlay } from "./overlay/debug-overlay";
export { DebugSheet } from "./sheet/debug-sheet";
export { TranscriptSeedingControl } from "./transcripts/seeding-control";
