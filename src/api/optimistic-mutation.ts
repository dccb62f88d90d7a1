import {
  type MutationKey,
  type Query,
  type QueryClient,
  type QueryKey,
  type UseMutationOptions,
  type UseMutationResult,
  useMutation,
} from "@tanstack/react-query";

interface Change {
  apply: (data: unknown) => void;
  settled: boolean;
}

/** The confirmed data of one query and the changes laid over it, in the order they were made. */
interface Overlay {
  confirmed: unknown;
  changes: Change[];
  /** The data as the changes left it: if the cache holds other data, something else has written it since. */
  shown: unknown;
}

/** Kept by the query itself, so a sign-out forgets the changes together with the data. */
const overlays = new WeakMap<Query, Overlay>();

function show(client: QueryClient, query: Query, overlay: Overlay): void {
  const data = structuredClone(overlay.confirmed);
  for (const change of overlay.changes) change.apply(data);
  overlay.shown = client.setQueryData(query.queryKey, data);
  overlays.set(query, overlay);
}

/** Applies pending changes again to data that was fetched meanwhile and lacks them, before a screen shows it. */
export function keepPendingChanges(client: QueryClient): void {
  client.getQueryCache().subscribe((event) => {
    if (event.type !== "updated" || event.action.type !== "success" || event.action.manual) return;
    const overlay = overlays.get(event.query);
    if (!overlay?.changes.some(({ settled }) => !settled)) return;
    show(client, event.query, { ...overlay, confirmed: event.query.state.data });
  });
}

const findQuery = (client: QueryClient, queryKey: QueryKey): Query | undefined =>
  client.getQueryCache().find({ queryKey, exact: true });

/**
 * Shows a change before the backend confirms it. `takeBack` undoes this change alone: later ones stay.
 */
function applyChange(client: QueryClient, queryKey: QueryKey, apply: Change["apply"]) {
  const query = findQuery(client, queryKey);
  const data = query?.state.data;
  if (!query || data === undefined) return undefined;

  const change: Change = { apply, settled: false };
  const earlier = overlays.get(query);
  const pending = earlier?.changes.filter(({ settled }) => !settled) ?? [];
  const continued = earlier && pending.length > 0 && earlier.shown === data;
  show(client, query, {
    confirmed: continued ? earlier.confirmed : data,
    changes: [...(continued ? earlier.changes : pending), change],
    shown: undefined,
  });

  return {
    confirm: () => {
      change.settled = true;
    },
    takeBack: () => {
      change.settled = true;
      const overlay = overlays.get(query);
      const isCurrent = findQuery(client, queryKey) === query && overlay?.shown === query.state.data;
      if (!overlay || !isCurrent) return;
      show(client, query, { ...overlay, changes: overlay.changes.filter((other) => other !== change) });
    },
  };
}

type AppliedChange = ReturnType<typeof applyChange>;

interface OptimisticChange<Cached, Variables> {
  queryKey: QueryKey;
  mutationKey: MutationKey;
  /** Changes the copy of the cached data in place. */
  updater: (cached: Cached, variables: Variables) => void;
  /** Keys to fetch again once the last change of `mutationKey` has settled. */
  invalidates?: QueryKey[];
}

type ChangeOptions<Data, Variables> = UseMutationOptions<Data, Error, Variables, AppliedChange>;
type OwnOptions<Data, Variables> = Omit<ChangeOptions<Data, Variables>, "onMutate" | "mutationKey">;

/** The options of a mutation whose effect shows at once and disappears again when the backend refuses it. */
export function optimisticMutation<Cached, Data, Variables>(
  options: OwnOptions<Data, Variables>,
  { queryKey, mutationKey, updater, invalidates = [queryKey] }: OptimisticChange<Cached, Variables>,
): ChangeOptions<Data, Variables> & { mutationKey: MutationKey } {
  return {
    ...options,
    mutationKey,
    onMutate: async (variables, { client }) => {
      await client.cancelQueries({ queryKey });
      return applyChange(client, queryKey, (cached) => updater(cached as Cached, variables));
    },
    onError: (error, variables, change, context) => {
      change?.takeBack();
      return options.onError?.(error, variables, change, context);
    },
    onSuccess: (data, variables, change, context) => {
      change?.confirm();
      return options.onSuccess?.(data, variables, change, context);
    },
    onSettled: (data, error, variables, change, context) => {
      if (context.client.isMutating({ mutationKey }) <= 1) {
        for (const key of invalidates) void context.client.invalidateQueries({ queryKey: key });
      }
      return options.onSettled?.(data, error, variables, change, context);
    },
  };
}

export function useOptimisticMutation<Cached, Data, Variables>(
  options: OwnOptions<Data, Variables>,
  change: OptimisticChange<Cached, Variables>,
): UseMutationResult<Data, Error, Variables, AppliedChange> {
  return useMutation(optimisticMutation(options, change));
}
