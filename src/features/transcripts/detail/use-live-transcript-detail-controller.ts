import { useLingui } from "@lingui/react/macro";
import type { LtMessagesRepo, LtSessionsRepo } from "#/src/db/repos/live-transcribe";
import {
  ltSessionTranscriptsCountQueryKey,
  ltSessionTranscriptsListQueryKey,
} from "#/src/db/repos/transcript-query-utils";
import type { LtMessageRow } from "#/src/db/schema";
import { useLiveTranscriptDetail } from "#/src/services/transcripts/live-transcripts";
import {
  buildLiveTranscriptShareRows,
  formatLtSubtext,
  formatLtTitle,
  normalizeLiveMessages,
} from "../presentation";
import type { TranscriptKindDetail } from "./kind-detail";
import { useDeleteTranscript } from "./use-delete-transcript";

interface SavedSession {
  ltSessionsRepo: LtSessionsRepo;
  ltMessagesRepo: LtMessagesRepo;
  id: string | undefined;
  userId: string | undefined;
  enabled: boolean;
}

const NOTHING_SAID: LtMessageRow[] = [];

export function useLiveTranscriptDetailController(source: SavedSession): TranscriptKindDetail {
  const { t } = useLingui();
  const { userId } = source;
  const { data, isLoading } = useLiveTranscriptDetail(source);
  const row = data?.row ?? null;
  const lines = data?.messages ?? NOTHING_SAID;

  return {
    title: row ? formatLtTitle(row) : t`Live Transcript`,
    subtitle: row ? formatLtSubtext(row.createdAt) : "",
    phoneNumber: null,
    messages: normalizeLiveMessages(lines),
    shareRows: buildLiveTranscriptShareRows(lines),
    hasRow: row !== null,
    canCall: false,
    isLoading,
    callBack: () => {},
    deleteTranscript: useDeleteTranscript({
      id: source.id,
      userId,
      type: "live",
      repo: source.ltSessionsRepo,
      listedUnder: [ltSessionTranscriptsListQueryKey(userId), ltSessionTranscriptsCountQueryKey(userId)],
    }),
  };
}
