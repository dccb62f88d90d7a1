import type { Query, QueryClient, QueryFunctionContext, QueryKey, QueryState } from "@tanstack/react-query";
import { getLogger } from "#/src/foundation/logger";
import { onStorageFull, openKeyValue } from "#/src/platform/key-value";
import { hasExpectedShape } from "./answer-shape";
import { maskSsn } from "./ssn";

declare module "@tanstack/react-query" {
  interface Register {
    queryMeta: {
      /** Keeps the answer across launches. */
      persist?: boolean;
      /** Answers from the backend alone, even where a stored answer exists. */
      fresh?: boolean;
      /** The answer is about the phone, not its user: a sign-out leaves it in the cache. */
      outlivesSignOut?: boolean;
    };
    mutationMeta: {
      /** Keeps a failure from the global handler. */
      silent?: boolean;
    };
  }
}

export interface QueryStorage {
  getItem(key: string): string | null;
  setItem(key: string, value: string): void;
  removeItem(key: string): void;
  entries(): [key: string, value: string][];
}

interface StoredQuery {
  queryHash: string;
  queryKey: QueryKey;
  state: QueryState;
  /** Part of the stored format; always empty. */
  buster: "";
}

const QUERY_STORAGE_PREFIX = "rq";

const logger = getLogger("api");

function parse(text: string): StoredQuery | undefined {
  try {
    const stored: StoredQuery = JSON.parse(text);
    if (!Array.isArray(stored.queryKey) || stored.state.data === undefined) return undefined;
    if (!hasExpectedShape(stored.queryKey, stored.state.data)) return undefined;
    // Former versions of the app stored the digits of the SSN.
    return { ...stored, state: { ...stored.state, data: maskSsn(stored.state.data) } };
  } catch {
    return undefined;
  }
}

/**
 * Keeps the queries marked `persist` across launches. Written here because the library's own persister puts stored
 * data over newer answers and leaves the failures of its refetches unhandled.
 */
export function createQueryPersister(storage: QueryStorage) {
  const storageKey = (queryHash: string) => `${QUERY_STORAGE_PREFIX}-${queryHash}`;
  const ownEntries = () => storage.entries().filter(([key]) => key.startsWith(QUERY_STORAGE_PREFIX));

  function read(key: string, text: string | null): StoredQuery | undefined {
    if (text === null) return undefined;
    const stored = parse(text);
    if (!stored) storage.removeItem(key);
    return stored;
  }

  function write({ queryHash, queryKey, state }: Query): void {
    const stored: StoredQuery = { state, queryKey, queryHash, buster: "" };
    try {
      storage.setItem(storageKey(queryHash), JSON.stringify(stored));
    } catch (error) {
      logger.warn("query not stored", { error });
    }
  }

  /** Runs `task` once the answer is in the cache, unless a sign-out has removed the query meanwhile. */
  const afterwards = (client: QueryClient, query: Query, task: () => void) =>
    setTimeout(() => {
      if (client.getQueryCache().get(query.queryHash) === query) task();
    }, 0);

  async function retrieveQuery<Data>(queryHash: string): Promise<Data | undefined> {
    const key = storageKey(queryHash);
    return read(key, storage.getItem(key))?.state.data as Data | undefined;
  }

  return {
    retrieveQuery,

    /** Answers a first fetch from storage, then fetches again; stores what the backend answers. */
    async persisterFn<Data, Key extends QueryKey>(
      queryFn: (context: QueryFunctionContext<Key>) => Data | Promise<Data>,
      context: QueryFunctionContext<Key>,
      query: Query,
    ): Promise<Data> {
      const ask = async () => {
        const data = await queryFn(context);
        if (!hasExpectedShape(query.queryKey, data)) throw new Error(`Unusable answer to ${query.queryHash}`);
        return data;
      };
      if (query.meta?.persist !== true) return ask();
      if (query.state.data === undefined && query.meta.fresh !== true) {
        const stored = await retrieveQuery<Data>(query.queryHash);
        if (stored !== undefined) {
          afterwards(context.client, query, () => void query.fetch().catch(() => {}));
          return stored;
        }
      }
      const data = await ask();
      afterwards(context.client, query, () => write(query));
      return data;
    },

    /** Fills the cache from storage; what it already holds is newer and stays. */
    async restoreQueries(client: QueryClient): Promise<void> {
      for (const [key, text] of ownEntries()) {
        const stored = read(key, text);
        if (!stored || client.getQueryData(stored.queryKey) !== undefined) continue;
        const { queryKey, state } = stored;
        client.setQueryData(queryKey, state.data, { updatedAt: state.dataUpdatedAt });
        void client.invalidateQueries({ queryKey, exact: true }, { cancelRefetch: false });
      }
    },

    async removeQueries(): Promise<void> {
      for (const [key] of ownEntries()) storage.removeItem(key);
    },
  };
}

export type QueryPersister = ReturnType<typeof createQueryPersister>;

export const queryStorage = openKeyValue("mavu.queries");

export const persister: QueryPersister = createQueryPersister({
  getItem: (key) => queryStorage.getString(key) ?? null,
  setItem: (key, value) => queryStorage.set(key, value),
  removeItem: (key) => queryStorage.remove(key),
  entries: () => queryStorage.getAllKeys().map((key) => [key, queryStorage.getString(key) ?? ""]),
});

// These answers can be fetched again, so they make room for data that only this phone has.
onStorageFull(() => void persister.removeQueries());
