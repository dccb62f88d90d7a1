export { TranscribeLayout as default } from "#/src/features/live-transcribe/transcribe-layout";

/** A link to a drawer has the transcript beneath it. */
export const unstable_settings = { initialRouteName: "index" };
