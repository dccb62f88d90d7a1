import { useLingui } from "@lingui/react/macro";
import type { CallsRepo } from "#/src/db/repos/calls";
import type { MessagesRepo } from "#/src/db/repos/messages";
import {
  callTranscriptsCountQueryKey,
  callTranscriptsListQueryKey,
} from "#/src/db/repos/transcript-query-utils";
import type { CallMessageRow } from "#/src/db/schema";
import { CallKind, startCall } from "#/src/features/calls";
import { useCallTranscriptDetail } from "#/src/services/transcripts/call-transcripts";
import {
  buildCallTranscriptShareRows,
  formatCallSubtext,
  formatCallTitle,
  normalizeCallMessages,
} from "../presentation";
import type { TranscriptKindDetail } from "./kind-detail";
import { useCallSpeakerLabels } from "./use-call-speaker-labels";
import { useDeleteTranscript } from "./use-delete-transcript";

interface SavedCall {
  callsRepo: CallsRepo;
  messagesRepo: MessagesRepo;
  id: string | undefined;
  userId: string | undefined;
  userName: string | undefined;
  enabled: boolean;
}

const NOTHING_SAID: CallMessageRow[] = [];

export function useCallTranscriptDetailController({ userName, ...source }: SavedCall): TranscriptKindDetail {
  const { t } = useLingui();
  const { userId } = source;
  const { data, isLoading } = useCallTranscriptDetail(source);
  const row = data?.row ?? null;
  const lines = data?.messages ?? NOTHING_SAID;
  const { labels, ready } = useCallSpeakerLabels(lines, userId);
  const title = row ? formatCallTitle(row) : t`Transcript`;
  const phoneNumber = row?.withNumber ?? null;

  return {
    title,
    subtitle: row ? formatCallSubtext(row.startTime, row.endTime) : "",
    phoneNumber,
    messages: normalizeCallMessages(lines, userId, labels),
    // A shared transcript names its speakers: it waits until they are known.
    shareRows: ready
      ? buildCallTranscriptShareRows({
          localUserName: userName,
          messages: lines,
          speakerLabels: labels,
          title,
          userId,
        })
      : [],
    hasRow: row !== null,
    canCall: Boolean(phoneNumber),
    isLoading,
    callBack(): void {
      if (phoneNumber) void startCall(CallKind.Relay, phoneNumber, "transcript-detail");
    },
    deleteTranscript: useDeleteTranscript({
      id: source.id,
      userId,
      type: "call",
      repo: source.callsRepo,
      listedUnder: [callTranscriptsListQueryKey(userId), callTranscriptsCountQueryKey(userId)],
    }),
  };
}
