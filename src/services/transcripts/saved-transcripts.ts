import { type QueryKey, useInfiniteQuery, useQuery } from "@tanstack/react-query";
import { TRANSCRIPTS_PAGE_SIZE, type TranscriptsPage } from "#/src/db/repos/transcript-query-utils";
import type { TranscriptListOptions, TranscriptsCursor } from "#/src/db/repos/transcripts";

/** The databases are on the phone: nothing here waits for a network. */
const ON_THIS_PHONE = { networkMode: "always" } as const;

interface ListRepo<Row> {
  getByUser(userId: string, options?: TranscriptListOptions): Promise<Row[]>;
  countByUser(userId: string): Promise<number>;
}

interface OwnedRows<Row> {
  enabled: boolean;
  repo: ListRepo<Row>;
  userId: string | undefined;
}

async function fetchPage<Row>(
  { repo, userId = "" }: OwnedRows<Row>,
  cursor: TranscriptsCursor | undefined,
  positionOf: (row: Row) => TranscriptsCursor,
): Promise<TranscriptsPage<Row>> {
  const rows = await repo.getByUser(userId, { cursor, limit: TRANSCRIPTS_PAGE_SIZE });
  const last = rows.at(-1);
  if (!last || rows.length < TRANSCRIPTS_PAGE_SIZE) return { rows };
  return { rows, nextCursor: positionOf(last) };
}

export const useTranscriptPages = <Row>(
  queryKey: QueryKey,
  owned: OwnedRows<Row>,
  positionOf: (row: Row) => TranscriptsCursor,
) =>
  useInfiniteQuery({
    ...ON_THIS_PHONE,
    queryKey,
    queryFn: ({ pageParam }) => fetchPage(owned, pageParam, positionOf),
    initialPageParam: undefined as TranscriptsCursor | undefined,
    getNextPageParam: ({ nextCursor }) => nextCursor,
    enabled: owned.enabled,
  });

export const useTranscriptCount = (queryKey: QueryKey, { enabled, repo, userId = "" }: OwnedRows<unknown>) =>
  useQuery({ ...ON_THIS_PHONE, queryKey, queryFn: () => repo.countByUser(userId), enabled });

/** `row` is null for a transcript that isn't there, or isn't this user's. */
interface TranscriptDetailResult<Row, Line> {
  row: Row | null;
  /** Oldest first. */
  messages: Line[];
}

interface DetailSource<Row, Line> {
  /** For the failure of a run that nothing should have started. */
  reader: string;
  enabled: boolean;
  id: string | undefined;
  userId: string | undefined;
  getRow(id: string): Promise<Row | null>;
  ownerOf(row: Row): string;
  getLines(id: string): Promise<Line[]>;
}

export const useTranscriptDetail = <Row, Line>(
  queryKey: QueryKey,
  { reader, enabled, id, userId, getRow, ownerOf, getLines }: DetailSource<Row, Line>,
) =>
  useQuery({
    ...ON_THIS_PHONE,
    queryKey,
    queryFn: async (): Promise<TranscriptDetailResult<Row, Line>> => {
      if (!id || !userId) throw new Error(`${reader} requires id and userId`);
      const row = await getRow(id);
      if (!row || ownerOf(row) !== userId) return { row: null, messages: [] };
      return { row, messages: await getLines(id) };
    },
    enabled: enabled && Boolean(id && userId),
    // Not cached: a transcript may have thousands of lines, and may have changed by the time it is opened again.
    gcTime: 0,
  });
