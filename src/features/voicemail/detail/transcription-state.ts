import type { VoicemailTranscriptionResult } from "../transcription/use-voicemail-transcription-with-cache";

export type VoicemailTranscriptionState =
  "new" | "loading" | "success" | "too_short" | "no_speech" | "error" | "network_error";

/** Nobody says anything in a message this short, in seconds. */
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
  // "No speech" would be believed of a failure, too. It can be tried again, as after a lost connection.
  return status === "failed" ? "network_error" : "no_speech";
}
