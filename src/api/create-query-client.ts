import {
  type Mutation,
  MutationCache,
  type MutationCacheNotifyEvent,
  type MutationOptions,
  type MutationState,
  onlineManager,
  QueryCache,
  QueryClient,
} from "@tanstack/react-query";
import { isApiError } from "./errors";
import { keepPendingChanges } from "./optimistic-mutation";
import type { QueryPersister } from "./persister";
import { createCacheRetry, createRetryDelay, retryPromised } from "./retry";

interface FailureLogger {
  warn(message: string, context: Record<string, unknown>): void;
  error(message: string, context: Record<string, unknown>): void;
}

interface QueryClientOptions {
  /** Reacts to a failed mutation that isn't `silent`. */
  onMutationError: (error: Error) => void;
  logger: FailureLogger;
}

/** Client errors that point to a fault in the app, not to the user's input: they are logged as errors. */
const FAULTY_REQUESTS = [404, 405, 429];

/** Whether a change has just been put off for want of a network. The user is told that it will be sent later. */
export const waitsForNetwork = (event: MutationCacheNotifyEvent): boolean =>
  event.type === "updated" &&
  event.action.type === "pause" &&
  event.mutation.meta?.silent !== true &&
  !onlineManager.isOnline();

class SessionMutationCache extends MutationCache {
  private readonly promised = new WeakSet<object>();

  /** A change that waited when a sign-out cleared the cache never runs: it would be sent as the next user's. */
  override canRun(mutation: Parameters<MutationCache["canRun"]>[0]): boolean {
    return this.getAll().includes(mutation) && super.canRun(mutation);
  }

  override notify(event: MutationCacheNotifyEvent): void {
    if (waitsForNetwork(event) && event.mutation) this.promised.add(event.mutation);
    super.notify(event);
  }

  override build<Data, Failure, Variables, Shown>(
    client: QueryClient,
    options: MutationOptions<Data, Failure, Variables, Shown>,
    state?: MutationState<Data, Failure, Variables, Shown>,
  ): Mutation<Data, Failure, Variables, Shown> {
    const mutation = super.build(client, options, state);
    const { retry = 0 } = mutation.options;
    const isWorthIt =
      typeof retry === "function" ? retry : (failures: number) => retry === true || failures < Number(retry);
    mutation.setOptions({
      ...mutation.options,
      retry: (failures, error) =>
        this.promised.has(mutation) ? retryPromised(failures, error) : isWorthIt(failures, error),
    });
    return mutation;
  }
}

/** The one cache of server state: nothing grows stale by age, and each final failure is logged once. */
export function createAppQueryClient(
  persister: Pick<QueryPersister, "persisterFn">,
  { onMutationError, logger }: QueryClientOptions,
): QueryClient {
  const logFailure = (error: Error) => {
    const context = { errorMessage: error.message, errorName: error.name, errorStack: error.stack };
    if (!isApiError(error)) logger.warn(error.message, context);
    else if (error.status >= 500 || FAULTY_REQUESTS.includes(error.status))
      logger.error(error.message, context);
  };
  const client = new QueryClient({
    queryCache: new QueryCache({ onError: logFailure }),
    mutationCache: new SessionMutationCache({
      onError: (error, _variables, _onMutateResult, mutation) => {
        logFailure(error);
        if (mutation.meta?.silent !== true) onMutationError(error);
      },
    }),
    defaultOptions: {
      queries: {
        staleTime: Number.POSITIVE_INFINITY,
        gcTime: Number.POSITIVE_INFINITY,
        persister: persister.persisterFn,
        retry: createCacheRetry(3),
        retryDelay: createRetryDelay(1000),
        // By default, queries silently wait for a network. Here they fail, and are repeated when the network is back.
        networkMode: "always",
        refetchOnReconnect: ({ state }) => (state.status === "error" ? "always" : true),
      },
      mutations: { networkMode: "offlineFirst", retry: createCacheRetry(1) },
    },
  });
  keepPendingChanges(client);
  return client;
}
