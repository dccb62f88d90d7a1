import { type QueryClient, type QueryKey, useMutation, useQueryClient } from "@tanstack/react-query";
import type { CallsRepo } from "#/src/db/repos/calls";
import type { LtSessionsRepo } from "#/src/db/repos/live-transcribe";
import {
  callTranscriptsCountQueryKey,
  callTranscriptsListQueryKey,
  clearRowsFromPages,
  decrementCount,
  keepRowsInPages,
  ltSessionTranscriptsCountQueryKey,
  ltSessionTranscriptsListQueryKey,
  markTranscriptsStale,
  removeRowsFromPages,
  type TranscriptPages,
} from "#/src/db/repos/transcript-query-utils";

type Pages = TranscriptPages<{ uid: string }>;

interface DeletingRepo {
  deleteBatch(uids: string[], userId: string): Promise<void>;
  deleteAll(userId: string): Promise<void>;
  deleteAllExcept(userId: string, keep: string[]): Promise<void>;
}

/** The cached list and count of one kind of transcripts. */
interface Tab {
  name: "calls" | "live";
  listKey(userId?: string): QueryKey;
  countKey(userId?: string): QueryKey;
}

export const CALLS_TAB: Tab = {
  name: "calls",
  listKey: callTranscriptsListQueryKey,
  countKey: callTranscriptsCountQueryKey,
};
export const LIVE_TAB: Tab = {
  name: "live",
  listKey: ltSessionTranscriptsListQueryKey,
  countKey: ltSessionTranscriptsCountQueryKey,
};

type Snapshot = [QueryKey, unknown][];

/** Cancels running queries, which could bring deleted rows back. Answers the data to restore if the deletion fails. */
async function prepare(queryClient: QueryClient, keys: QueryKey[]): Promise<Snapshot> {
  await Promise.all(keys.map((queryKey) => queryClient.cancelQueries({ queryKey })));
  return keys.map((queryKey) => [queryKey, queryClient.getQueryData(queryKey)]);
}

function restore(queryClient: QueryClient, snapshot: Snapshot | undefined): void {
  for (const [queryKey, data] of snapshot ?? []) {
    if (data !== undefined) queryClient.setQueryData(queryKey, data);
  }
}

const keysOf = (tab: Tab, userId?: string) => [tab.listKey(userId), tab.countKey(userId)];

const markTabStale = (queryClient: QueryClient, tab: Tab, userId?: string) =>
  Promise.all(
    keysOf(tab, userId).map((queryKey) => queryClient.invalidateQueries({ queryKey, refetchType: "none" })),
  );

const LOCAL = { meta: { silent: true }, networkMode: "always" } as const;

interface ChosenRows {
  repo: DeletingRepo;
  userId: string;
  uids: string[];
}

export function useDeleteRowsOf(tab: Tab) {
  const queryClient = useQueryClient();
  return useMutation({
    ...LOCAL,
    mutationKey: ["transcripts", tab.name, "deleteRows"],
    mutationFn: async ({ repo, userId, uids }: ChosenRows) => {
      if (uids.length > 0) await repo.deleteBatch(uids, userId);
    },
    onMutate: async ({ userId, uids }) => {
      if (uids.length === 0) return;
      const removed = new Set(uids);
      const before = await prepare(queryClient, keysOf(tab, userId));
      queryClient.setQueryData<Pages>(tab.listKey(userId), (data) => removeRowsFromPages(data, removed));
      decrementCount(queryClient, tab.countKey(userId), removed.size);
      return before;
    },
    onError: (_error, _rows, before) => restore(queryClient, before),
    onSettled: (_data, _error, { userId }) => markTabStale(queryClient, tab, userId),
  });
}

export function useDeleteAllRowsOf(
  tab: Tab,
  { repo, userId }: { repo: DeletingRepo; userId: string | undefined },
) {
  const queryClient = useQueryClient();
  return useMutation({
    ...LOCAL,
    mutationKey: ["transcripts", tab.name, "deleteAllRows"],
    mutationFn: async ({ excludedUids }: { excludedUids: string[] }) => {
      if (!userId) return;
      await (excludedUids.length > 0 ? repo.deleteAllExcept(userId, excludedUids) : repo.deleteAll(userId));
    },
    onMutate: async ({ excludedUids }) => {
      if (!userId) return;
      const kept = new Set(excludedUids);
      const before = await prepare(queryClient, keysOf(tab, userId));
      queryClient.setQueryData<Pages>(tab.listKey(userId), (data) => keepRowsInPages(data, kept));
      queryClient.setQueryData(tab.countKey(userId), kept.size);
      return before;
    },
    onError: (_error, _rows, before) => restore(queryClient, before),
    onSettled: () => markTabStale(queryClient, tab, userId),
  });
}

interface SavedTranscripts {
  callsRepo: CallsRepo;
  ltSessionsRepo: LtSessionsRepo;
  userId: string | undefined;
}

/** Deletes the user's saved calls and live transcripts alike. */
export function useDeleteAllTranscripts({ callsRepo, ltSessionsRepo, userId }: SavedTranscripts) {
  const queryClient = useQueryClient();
  return useMutation({
    ...LOCAL,
    mutationKey: ["transcripts", "deleteAll"],
    mutationFn: async () => {
      if (userId) await Promise.all([callsRepo.deleteAll(userId), ltSessionsRepo.deleteAll(userId)]);
    },
    onMutate: async () => {
      if (!userId) return;
      const tabs = [CALLS_TAB, LIVE_TAB];
      const before = await prepare(
        queryClient,
        tabs.flatMap((tab) => keysOf(tab, userId)),
      );
      for (const tab of tabs) {
        queryClient.setQueryData<Pages>(tab.listKey(userId), clearRowsFromPages);
        queryClient.setQueryData(tab.countKey(userId), 0);
      }
      return before;
    },
    onError: (_error, _nothing, before) => restore(queryClient, before),
    onSettled: () => markTranscriptsStale(queryClient, userId),
  });
}
