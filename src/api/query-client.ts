import { hashKey } from "@tanstack/react-query";
import { useSyncExternalStore } from "react";
import { getLogger } from "#/src/foundation/logger";
import { createListeners } from "#/src/platform/subscription";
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
const restored = createListeners();

function markQueryRestoreReady(): void {
  isRestoreReady = true;
  restored.emit();
}

async function restoreUserQuery(): Promise<void> {
  const queryKey = getUserQueryKey({ client: appClient });
  const user = await persister.retrieveQuery(hashKey(queryKey));
  if (user === undefined || queryClient.getQueryData(queryKey) !== undefined) return;
  queryClient.setQueryData(queryKey, user);
  void queryClient.invalidateQueries({ queryKey, exact: true });
}

/** The splash screen waits only until the user's record is restored; the other queries are restored after it. */
export const queryRestorePromise: Promise<void> = restoreUserQuery()
  .catch(() => {})
  .then(markQueryRestoreReady);

export const allQueriesRestored: Promise<void> = queryRestorePromise
  .then(() => persister.restoreQueries(queryClient))
  .catch(() => {});

const subscribeQueryRestore = (listener: () => void): (() => void) => restored.add(listener).remove;

export const getQueryRestoreSnapshot = (): boolean => isRestoreReady;

export const useQueryRestoreReady = (): boolean =>
  useSyncExternalStore(subscribeQueryRestore, getQueryRestoreSnapshot, getQueryRestoreSnapshot);
