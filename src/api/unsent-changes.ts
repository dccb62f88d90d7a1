import { t } from "@lingui/core/macro";
import { hashKey, type MutationKey, type QueryClient } from "@tanstack/react-query";
import { toast } from "#/src/design-system/toast";
import { getLogger } from "#/src/foundation/logger";
import type { KeyValueInstance } from "#/src/platform/key-value";
import type { MayMeanAll } from "./changes";
import type { ApiClient } from "./client";
import { isApiError } from "./errors";
import { repeatableChanges, variablesAfterRestart } from "./repeatable-changes";
import { retryPromised } from "./retry";

const STORAGE_KEY = "unsent-changes";

interface UnsentChange {
  mutationKey: MutationKey;
  variables: unknown;
}

interface Options {
  client: ApiClient;
  queryClient: QueryClient;
  storage: Pick<KeyValueInstance, "getString" | "set" | "remove">;
  /** The id of the signed-in user. */
  getUserId: () => string | undefined;
}

const logger = getLogger("api");

/** Whether a change by the user still waits for a connection; a sign-out discards it. */
export const hasUnsentChanges = (queryClient: QueryClient): boolean =>
  queryClient
    .getMutationCache()
    .getAll()
    .some(
      ({ meta, state }) =>
        meta?.silent !== true && state.status === "pending" && (state.isPaused || state.failureCount > 0),
    );

/**
 * Sends the changes that waited when the app was closed, and from now on stores each until the backend has answered.
 * Call it once the cache holds its stored queries: the changes show in these.
 */
export function keepUnsentChanges({ client, queryClient, storage, getUserId }: Options): void {
  const repeatable = repeatableChanges(client);
  const mutationCache = queryClient.getMutationCache();

  function read(): UnsentChange[] {
    try {
      const stored = JSON.parse(storage.getString(STORAGE_KEY) ?? "{}");
      return stored.userId === getUserId() ? (stored.changes ?? []) : [];
    } catch {
      return [];
    }
  }

  function write(): void {
    const userId = getUserId();
    const changes = mutationCache.getAll().flatMap((mutation): UnsentChange[] => {
      const { mutationKey = [] } = mutation.options;
      const isUnsent = mutation.state.status === "pending" && repeatable.has(hashKey(mutationKey));
      const variables = isUnsent && variablesAfterRestart(mutation);
      return variables ? [{ mutationKey, variables }] : [];
    });
    try {
      if (userId && changes.length > 0) storage.set(STORAGE_KEY, JSON.stringify({ userId, changes }));
      else storage.remove(STORAGE_KEY);
    } catch (error) {
      logger.warn("unsent changes not stored", { error });
    }
  }

  function send({ mutationKey, variables }: UnsentChange): void {
    const change = repeatable.get(hashKey(mutationKey));
    if (!change) return;
    const userId = getUserId();
    const mutation = mutationCache.build(queryClient, {
      ...change,
      // After a restart, no screen is open that could offer another try.
      retry: retryPromised,
    });
    mutation.execute(variables).catch((error) => {
      const isDoneAlready = isApiError(error) && error.status === 404;
      if (getUserId() !== userId || isDoneAlready) return;
      toast.error(t`A change you made earlier couldn't be saved.`, { id: "refused-changes" });
    });
  }

  for (const change of read()) send(change);
  write();
  mutationCache.subscribe((event) => {
    if (event.type !== "updated" && event.type !== "removed") return;
    const isLate = event.type === "updated" && ["pause", "failed"].includes(event.action.type);
    const variables = event.mutation.state.variables as MayMeanAll | undefined;
    // Changed in place, since the next attempt uses the same object: only the first one may ask for "all".
    if (isLate && variables?.isAll) variables.isAll = false;
    write();
  });
}
