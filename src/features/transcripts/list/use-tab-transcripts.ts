import { useEffect } from "react";
import { useGetUser } from "#/src/api/queries/user";
import { useDbRepos } from "#/src/db/provider";
import type { CallRow, LtSessionRow } from "#/src/db/schema";
import {
  useCallTranscriptsCount,
  useCallTranscriptsList,
  useDeleteAllCallTranscriptRows,
  useDeleteCallTranscriptRows,
} from "#/src/services/transcripts/call-transcripts";
import { useDeleteAllTranscripts } from "#/src/services/transcripts/deletion";
import {
  useDeleteAllLtSessionTranscriptRows,
  useDeleteLtSessionTranscriptRows,
  useLiveTranscriptsCount,
  useLiveTranscriptsList,
} from "#/src/services/transcripts/live-transcripts";
import { formatCallSubtext, formatCallTitle, formatLtSubtext, formatLtTitle } from "../presentation";

export type TranscriptsTab = "calls" | "live";

export interface TranscriptListItem {
  uid: string;
  type: "call" | "live";
  title: string;
  subtext: string;
}

const toCallItem = (row: CallRow): TranscriptListItem => ({
  uid: row.uid,
  type: "call",
  title: formatCallTitle(row),
  subtext: formatCallSubtext(row.startTime, row.endTime),
});

const toLiveItem = (row: LtSessionRow): TranscriptListItem => ({
  uid: row.uid,
  type: "live",
  title: formatLtTitle(row),
  subtext: formatLtSubtext(row.createdAt),
});

/** The transcripts of the shown tab, and how to delete them. Only that tab's are read. */
export function useTabTranscripts(tab: TranscriptsTab) {
  const { ready, callsRepo, ltSessionsRepo } = useDbRepos();
  const userId = useGetUser((user) => user.id).data;
  const calls = { enabled: ready && tab === "calls", repo: callsRepo, userId };
  const sessions = { enabled: ready && tab === "live", repo: ltSessionsRepo, userId };

  const callPages = useCallTranscriptsList(calls);
  const callCount = useCallTranscriptsCount(calls);
  const livePages = useLiveTranscriptsList(sessions);
  const liveCount = useLiveTranscriptsCount(sessions);
  const deleteCalls = useDeleteCallTranscriptRows();
  const deleteSessions = useDeleteLtSessionTranscriptRows();
  const deleteAllCalls = useDeleteAllCallTranscriptRows({ repo: callsRepo, userId });
  const deleteAllSessions = useDeleteAllLtSessionTranscriptRows({ repo: ltSessionsRepo, userId });
  const deleteEverything = useDeleteAllTranscripts({ callsRepo, ltSessionsRepo, userId });

  const isCalls = tab === "calls";
  const pages = isCalls ? callPages : livePages;
  const count = (isCalls ? callCount : liveCount).data;
  const items = isCalls
    ? (callPages.data?.pages.flatMap(({ rows }) => rows.map(toCallItem)) ?? [])
    : (livePages.data?.pages.flatMap(({ rows }) => rows.map(toLiveItem)) ?? []);

  const { hasNextPage, isFetchingNextPage, fetchNextPage } = pages;
  // With every loaded row deleted there is no list left that could ask for the rows behind them.
  const isRunDry = items.length === 0 && hasNextPage;
  useEffect(() => {
    if (isRunDry && !isFetchingNextPage) void fetchNextPage();
  }, [isRunDry, isFetchingNextPage, fetchNextPage]);

  return {
    userId,
    items,
    total: count ?? items.length,
    isLoading: !ready || !userId || pages.isLoading || isRunDry,
    loadNextPage(): void {
      if (hasNextPage && !isFetchingNextPage) void fetchNextPage();
    },
    deleteRows: (uids: string[]) =>
      userId === undefined
        ? Promise.resolve()
        : isCalls
          ? deleteCalls.mutateAsync({ repo: callsRepo, userId, uids })
          : deleteSessions.mutateAsync({ repo: ltSessionsRepo, userId, uids }),
    deleteAllExcept: (excludedUids: string[]) =>
      (isCalls ? deleteAllCalls : deleteAllSessions).mutateAsync({ excludedUids }),
    deleteEverything: () => deleteEverything.mutateAsync(),
  };
}
