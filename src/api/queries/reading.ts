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

/** Kept when the app is restarted. */
export const PERSISTED = { meta: { persist: true } } as const;

/** Persisted, and dropped from memory five minutes after its last reader has gone. */
export const PERSISTED_WHILE_READ = { ...PERSISTED, gcTime: STALE.MINUTES.FIVE } as const;

/** Persisted, but never answered from storage: for code that must know how things stand now. */
export const FROM_BACKEND = { meta: { persist: true, fresh: true } } as const;

/** The cached answer, however old; fetched only if there is none. */
export const ENSURED = { staleTime: "static" } as const;

/** A fetch, whatever is cached. */
export const REFETCHED = { staleTime: 0 } as const;

/** Whether there is no data because reading failed, as opposed to an empty answer. */
export const hasFailedToLoad = ({
  data,
  errorUpdateCount,
  failureCount,
}: Pick<UseQueryResult, "data" | "errorUpdateCount" | "failureCount">): boolean =>
  data === undefined && (errorUpdateCount > 0 || failureCount > 0);

/** Asks again if the query was cancelled, which a screen being closed or a newer fetch may do. */
export async function untilAnswered<Data>(ask: () => Promise<Data>): Promise<Data> {
  try {
    return await ask();
  } catch (error) {
    if (error instanceof CancelledError) return untilAnswered(ask);
    throw error;
  }
}
