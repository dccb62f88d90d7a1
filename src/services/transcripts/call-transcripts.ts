/*
 * Fits the general transcript hooks to calls by supplying query keys, repositories and field
 * names, and leaves reading and deleting to them.
 */
import type { CallsRepo } from "#/src/db/repos/calls";
import type { MessagesRepo } from "#/src/db/repos/messages";
import {
  callTranscriptDetailQueryKey,
  callTranscriptsCountQueryKey,
  callTranscriptsListQueryKey,
} from "#/src/db/repos/transcript-query-utils";
import { CALLS_TAB, useDeleteAllRowsOf, useDeleteRowsOf } from "./deletion";
import { useTranscriptCount, useTranscriptDetail, useTranscriptPages } from "./saved-transcripts";

interface CallList {
  enabled: boolean;
  repo: CallsRepo;
  userId: string | undefined;
}

/**
 * Hands over `startTime` as `timestamp`, so the shared paging needn't know the fields of a call.
 */
export const useCallTranscriptsList = (calls: CallList) =>
  useTranscriptPages(callTranscriptsListQueryKey(calls.userId), calls, ({ startTime, uid }) => ({
    timestamp: startTime,
    uid,
  }));

export const useCallTranscriptsCount = (calls: CallList) =>
  useTranscriptCount(callTranscriptsCountQueryKey(calls.userId), calls);

interface CallDetail {
  enabled: boolean;
  id: string | undefined;
  userId: string | undefined;
  callsRepo: CallsRepo;
  messagesRepo: MessagesRepo;
}

/**
 * A missing id becomes an empty text in the key only; `detail` still passes it on as undefined.
 */
export const useCallTranscriptDetail = ({ callsRepo, messagesRepo, ...detail }: CallDetail) =>
  useTranscriptDetail(callTranscriptDetailQueryKey(detail.userId, detail.id ?? ""), {
    ...detail,
    reader: "useCallTranscriptDetail",
    getRow: callsRepo.getById,
    // A call row names its owner `userUid`, while the callers' side says `userId`.
    ownerOf: (row) => row.userUid,
    getLines: messagesRepo.getByCall,
  });

export const useDeleteCallTranscriptRows = () => useDeleteRowsOf(CALLS_TAB);

export const useDeleteAllCallTranscriptRows = (calls: Omit<CallList, "enabled">) =>
  useDeleteAllRowsOf(CALLS_TAB, calls);
