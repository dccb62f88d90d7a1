import { hashKey } from "@tanstack/react-query";
import { useSyncExternalStore } from "react";
import { getLogger } from "#/src/foundation/logger";
import { appClient } from "./app-client";
import { createAppQueryClient } from "./create-query-client";
import { getUserQueryKey } from "./options";
import { persister } from "./persister";

export { MavuClientProvider, useMavuClient } from "./client-provider";
export { persister } from "./persister";

export const queryClient = createAppQueryClient(persister, {
  onMutationError: () => {},
  logger: getLogger("api"),
});

let isRestoreReady = false;
const listeners = new Set<() => void>();

function markQueryRestoreReady(): void {
  isRestoreReady = true;
  for (const listener of listeners) listener();
}

async function restoreUserQuery(): Promise<void> {
  const queryKey = getUserQueryKey({ client: appClient });
  const user = await persister.retrieveQuery(hashKey(queryKey));
  if (user === undefined || queryClient.getQueryData(queryKey) !== undefined) return;
  queryClient.setQueryData(queryKey, user);
  void queryClient.invalidateQueries({ queryKey, exact: true });
}

/** The splash waits for the user alone; the other queries follow. */
export const queryRestorePromise: Promise<void> = restoreUserQuery()
  .catch(() => {})
  .then(markQueryRestoreReady);

export const allQueriesRestored: Promise<void> = queryRestorePromise
  .then(() => persister.restoreQueries(queryClient))
  .catch(() => {});

function subscribeQueryRestore(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

export const getQueryRestoreSnapshot = (): boolean => isRestoreReady;

export const useQueryRestoreReady = (): boolean =>
  useSyncExternalStore(subscribeQueryRestore, getQueryRestoreSnapshot, getQueryRestoreSnapshot);
