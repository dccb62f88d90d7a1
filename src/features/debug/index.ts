// The debug sheet is still to come.
export const DebugOverlay = () => null;
export const DebugSheet = () => null;
export { TranscriptSeedingControl } from "./transcripts/seeding-control";
