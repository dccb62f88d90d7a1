import type { LtMessagesRepo, LtSessionsRepo } from "#/src/db/repos/live-transcribe";
import {
  liveTranscriptDetailQueryKey,
  ltSessionTranscriptsCountQueryKey,
  ltSessionTranscriptsListQueryKey,
} from "#/src/db/repos/transcript-query-utils";
import { LIVE_TAB, useDeleteAllRowsOf, useDeleteRowsOf } from "./deletion";
import { useTranscriptCount, useTranscriptDetail, useTranscriptPages } from "./saved-transcripts";

interface SessionList {
  enabled: boolean;
  repo: LtSessionsRepo;
  userId: string | undefined;
}

export const useLiveTranscriptsList = (sessions: SessionList) =>
  useTranscriptPages(ltSessionTranscriptsListQueryKey(sessions.userId), sessions, ({ createdAt, uid }) => ({
    timestamp: createdAt,
    uid,
  }));

export const useLiveTranscriptsCount = (sessions: SessionList) =>
  useTranscriptCount(ltSessionTranscriptsCountQueryKey(sessions.userId), sessions);

interface SessionDetail {
  enabled: boolean;
  id: string | undefined;
  userId: string | undefined;
  ltSessionsRepo: LtSessionsRepo;
  ltMessagesRepo: LtMessagesRepo;
}

export const useLiveTranscriptDetail = ({ ltSessionsRepo, ltMessagesRepo, ...detail }: SessionDetail) =>
  useTranscriptDetail(liveTranscriptDetailQueryKey(detail.userId, detail.id ?? ""), {
    ...detail,
    reader: "useLiveTranscriptDetail",
    getRow: ltSessionsRepo.getById,
    ownerOf: (row) => row.userId,
    getLines: ltMessagesRepo.getBySession,
  });

export const useDeleteLtSessionTranscriptRows = () => useDeleteRowsOf(LIVE_TAB);

export const useDeleteAllLtSessionTranscriptRows = (sessions: Omit<SessionList, "enabled">) =>
  useDeleteAllRowsOf(LIVE_TAB, sessions);
