import { useQueryClient } from "@tanstack/react-query";
import { useEffect, useState } from "react";
import { TranscriptionStatus } from "#/src/api/enums";
import { NetworkError, TimeoutError } from "#/src/api/errors";
import { useGetUser } from "#/src/api/queries/user";
import { stopAskingForTranscription, useVoicemailTranscription } from "#/src/api/queries/voicemails";
import type { VoicemailTranscription } from "#/src/api/types";
import { useDbRepos } from "#/src/db/provider";
import { logger } from "../logger";
import { invalidateVoicemailTranscriptionPreviews } from "./previews";

export interface VoicemailTranscriptionResult {
  /** Null while it isn't known, empty if the message contains no speech. */
  transcriptionText: string | null;
  status: "loading" | "success" | "failed" | "error" | "network_error";
  /** Asks again, unless the text is known. */
  refetch: () => void;
}

/** The text of a completed transcription, which is empty if the service found no speech. */
const finalText = (answer: VoicemailTranscription | undefined): { text: string } | undefined =>
  answer?.transcription_status === TranscriptionStatus.COMPLETED
    ? { text: answer.transcription_text ?? "" }
    : undefined;

const TELLING_FAILURES = 2;
const isLostConnection = (reason: unknown) =>
  reason instanceof NetworkError || reason instanceof TimeoutError;

interface Lookup {
  key: string;
  kept?: { text: string };
}

/** A voicemail's text. It is read from the phone's database, or else fetched from the service and saved there. */
export function useVoicemailTranscriptionWithCache(voicemailId: string): VoicemailTranscriptionResult {
  const { ready, voicemailRepo } = useDbRepos();
  const queryClient = useQueryClient();
  const { data: userId } = useGetUser((user) => user.id);
  const [attempt, setAttempt] = useState(0);
  const [latest, setLatest] = useState<Lookup>();

  const key = ready && userId && voicemailId ? `${userId} ${voicemailId} ${attempt}` : "";
  const lookup = key && latest?.key === key ? latest : undefined;

  useEffect(() => {
    if (!key || !userId) return;
    let isCurrent = true;
    const settle = (kept?: Lookup["kept"]) => isCurrent && setLatest({ key, kept });
    voicemailRepo.get(userId, voicemailId).then(
      // A row without a text comes from a failed transcription, so the service is asked again.
      (row) => settle(row?.transcriptionText == null ? undefined : { text: row.transcriptionText }),
      (error) => {
        logger.warn("Failed to read transcription cache, treating as miss", { voicemailId, error });
        settle();
      },
    );
    return () => {
      isCurrent = false;
    };
  }, [key, userId, voicemailId, voicemailRepo]);

  const server = useVoicemailTranscription(voicemailId, {
    enabled: lookup !== undefined && lookup.kept === undefined,
  });
  const answer = server.data;

  useEffect(() => {
    if (!ready || !userId || !voicemailId || !answer) return;
    // Null is saved for a failed transcription, since the list of voicemails shows that, too.
    const transcriptionText = finalText(answer)?.text ?? null;
    voicemailRepo.save({ uid: voicemailId, userId, transcriptionText }).then(
      () => invalidateVoicemailTranscriptionPreviews(queryClient, userId),
      (error) => logger.error("Failed to cache transcription", { voicemailId, error }),
    );
  }, [answer, ready, userId, voicemailId, voicemailRepo, queryClient]);

  const known = lookup && (lookup.kept ?? finalText(answer));
  const refetch = () => {
    if (known) return;
    setAttempt((count) => count + 1);
    void stopAskingForTranscription(voicemailId).then(() => server.refetch());
  };
  if (known) return { transcriptionText: known.text, status: "success", refetch };
  if (!lookup) return { transcriptionText: null, status: "loading", refetch };
  // The query retries for minutes. A lost connection is reported after two failures, without waiting for its end.
  const { failureReason, failureCount, error, isFetching } = server;
  if (answer?.transcription_status === TranscriptionStatus.FAILED && !isFetching)
    return { transcriptionText: null, status: "failed", refetch };
  if (isLostConnection(failureReason) && (error || failureCount >= TELLING_FAILURES))
    return { transcriptionText: null, status: "network_error", refetch };
  return { transcriptionText: null, status: error ? "error" : "loading", refetch };
}
