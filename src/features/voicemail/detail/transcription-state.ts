import type { VoicemailTranscriptionResult } from "../transcription/use-voicemail-transcription-with-cache";

export type VoicemailTranscriptionState =
  "new" | "loading" | "success" | "too_short" | "no_speech" | "error" | "network_error";

/** A message up to this length without a text counts as too short to contain speech. */
const TOO_SHORT_DURATION_S = 3;

export function getTranscriptionState({
  voicemail,
  isRecordingUnavailable,
  status,
  text,
}: {
  voicemail?: { duration?: number };
  isRecordingUnavailable: boolean;
  status: VoicemailTranscriptionResult["status"];
  text: string | null | undefined;
}): VoicemailTranscriptionState {
  if (!voicemail || (isRecordingUnavailable && status === "loading" && !text)) return "new";
  if (status !== "success" && status !== "failed") return status;
  if (text) return "success";
  if ((voicemail.duration ?? 0) <= TOO_SHORT_DURATION_S) return "too_short";
  // A failed transcription must not be shown as "no speech". Like a lost connection, it offers another try.
  return status === "failed" ? "network_error" : "no_speech";
}
