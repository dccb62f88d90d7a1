import type { InfiniteData, QueryClient, QueryKey } from "@tanstack/react-query";
import type { TranscriptsCursor } from "./transcripts";

export const TRANSCRIPTS_PAGE_SIZE = 50;

const transcriptsQueryKey = (userId?: string) => ["transcripts", userId ?? "anonymous"] as const;

export const callTranscriptsListQueryKey = (userId?: string) =>
  [...transcriptsQueryKey(userId), "list", "calls"] as const;
export const callTranscriptsCountQueryKey = (userId?: string) =>
  [...transcriptsQueryKey(userId), "count", "calls"] as const;
export const callTranscriptDetailQueryKey = (userId: string | undefined, id: string) =>
  [...transcriptsQueryKey(userId), "detail", "call", id] as const;

export const ltSessionTranscriptsListQueryKey = (userId?: string) =>
  [...transcriptsQueryKey(userId), "list", "live"] as const;
export const ltSessionTranscriptsCountQueryKey = (userId?: string) =>
  [...transcriptsQueryKey(userId), "count", "live"] as const;
export const liveTranscriptDetailQueryKey = (userId: string | undefined, id: string) =>
  [...transcriptsQueryKey(userId), "detail", "live", id] as const;

export interface TranscriptsPage<Row> {
  /** Newest first. */
  rows: Row[];
  /** Where the next page starts; absent on the last one. */
  nextCursor?: TranscriptsCursor;
}

export type TranscriptPages<Row> = InfiniteData<TranscriptsPage<Row>, TranscriptsCursor | undefined>;

type Pages = TranscriptPages<{ uid: string }>;

function filterPages<Data extends Pages>(
  data: Data | undefined,
  keeps: (uid: string) => boolean,
): Data | undefined {
  if (!data) return undefined;
  const pages = data.pages.map((page) => ({ ...page, rows: page.rows.filter(({ uid }) => keeps(uid)) }));
  return { ...data, pages };
}

export const removeRowsFromPages = <Data extends Pages>(data: Data | undefined, uids: ReadonlySet<string>) =>
  filterPages(data, (uid) => !uids.has(uid));

export const keepRowsInPages = <Data extends Pages>(data: Data | undefined, uids: ReadonlySet<string>) =>
  filterPages(data, (uid) => uids.has(uid));

export const clearRowsFromPages = <Data extends Pages>(data: Data | undefined) =>
  filterPages(data, () => false);

export const decrementCount = (queryClient: QueryClient, queryKey: QueryKey, n: number): void =>
  void queryClient.setQueryData<number>(queryKey, (count) => count && Math.max(0, count - n));

/** Marks all queries about the user's transcripts as stale. Those on screen are read again at once. */
export const invalidateTranscripts = (queryClient: QueryClient, userId?: string): Promise<void> =>
  queryClient.invalidateQueries({ queryKey: transcriptsQueryKey(userId) });

/** Marks them as stale, but leaves those on screen as they are until the screen is next opened. */
export const markTranscriptsStale = (queryClient: QueryClient, userId?: string): Promise<void> =>
  queryClient.invalidateQueries({ queryKey: transcriptsQueryKey(userId), refetchType: "none" });

/** Marks the list and the number of the user's saved calls as stale. Those on screen are read again at once. */
export async function invalidateCallTranscripts(queryClient: QueryClient, userId?: string): Promise<void> {
  const keys = [callTranscriptsListQueryKey(userId), callTranscriptsCountQueryKey(userId)];
  await Promise.all(keys.map((queryKey) => queryClient.invalidateQueries({ queryKey })));
}
