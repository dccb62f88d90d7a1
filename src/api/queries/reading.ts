import {
  CancelledError,
  type QueryKey,
  type UseQueryOptions,
  type UseQueryResult,
} from "@tanstack/react-query";
import type { OperationKey } from "../query-key";
import { STALE } from "../stale";

/** What a caller may add to a query or override. */
export type QueryReading<Data, Selected = Data, Key extends QueryKey = OperationKey> = Partial<
  Omit<UseQueryOptions<Data, Error, Selected, Key>, "queryKey" | "queryFn" | "select">
>;

/** Survives a restart. */
export const PERSISTED = { meta: { persist: true } } as const;

/** Persisted, and dropped from memory five minutes after its last reader has gone. */
export const PERSISTED_WHILE_READ = { ...PERSISTED, gcTime: STALE.MINUTES.FIVE } as const;

/** Persisted, but never answered from storage: for code that must know how things stand now. */
export const FROM_BACKEND = { meta: { persist: true, fresh: true } } as const;

/** The cached answer unchanged, else one fetch. */
export const ENSURED = { staleTime: "static" } as const;

/** A fetch, whatever is cached. */
export const REFETCHED = { staleTime: 0 } as const;

/** Nothing was ever read, which is not the same as there being nothing. */
export const hasFailedToLoad = ({
  data,
  errorUpdateCount,
  failureCount,
}: Pick<UseQueryResult, "data" | "errorUpdateCount" | "failureCount">): boolean =>
  data === undefined && (errorUpdateCount > 0 || failureCount > 0);

/** A screen that goes, or a newer fetch, cancels a query: whoever waits for its answer, as a call does, asks again. */
export async function untilAnswered<Data>(ask: () => Promise<Data>): Promise<Data> {
  try {
    return await ask();
  } catch (error) {
    if (error instanceof CancelledError) return untilAnswered(ask);
    throw error;
  }
}
