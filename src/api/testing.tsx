import { type QueryClient, QueryClientProvider } from "@tanstack/react-query";
import type { ReactNode } from "react";
import { onTestFinished } from "vitest";
import { configureApiClients } from "./app-client";
import { createMavuClient } from "./client";
import { MavuClientProvider } from "./client-provider";
import { createAppQueryClient } from "./create-query-client";
import { createQueryPersister, type QueryStorage } from "./persister";

/** Answers by "METHOD /path": a body, or what a function makes of the request. */
export type TestAnswers = Record<string, unknown | ((request: Request) => unknown)>;

const BASE_URL = "https://api.test/api/v1";

export const refusal = (status: number, code = "refused", reason?: string): Response =>
  Response.json({ error: { code, type: "error", reason } }, { status });

export function createMemoryStorage(
  items = new Map<string, string>(),
): QueryStorage & { items: typeof items } {
  return {
    items,
    getItem: (key) => items.get(key) ?? null,
    setItem: (key, value) => void items.set(key, value),
    removeItem: (key) => void items.delete(key),
    entries: () => [...items],
  };
}

/** The app's own clients in front of a backend that answers as told; retries don't wait. */
export function createTestBackend(answers: TestAnswers, storage: QueryStorage = createMemoryStorage()) {
  const sent: { line: string; body: unknown }[] = [];
  const unexpected = new Set<string>();
  onTestFinished(() => {
    if (unexpected.size > 0)
      throw new Error(`Nobody told the backend to answer ${[...unexpected].join(", ")}`);
  });
  const client = createMavuClient({
    baseUrl: BASE_URL,
    logger: {},
    fetch: async (input, init) => {
      const request = new Request(input, init);
      const line = `${request.method} ${request.url.slice(BASE_URL.length)}`;
      const text = await request.clone().text();
      sent.push({ line, body: text ? JSON.parse(text) : undefined });
      if (!(line in answers)) unexpected.add(line);
      const answer = answers[line] ?? refusal(404, "not_found");
      const result = await (typeof answer === "function" ? answer(request) : answer);
      return result instanceof Response ? result : Response.json(result ?? {});
    },
  });
  const persister = createQueryPersister(storage);
  const queryClient: QueryClient = createAppQueryClient(persister, {
    onMutationError: () => {},
    logger: { warn: () => {}, error: () => {} },
  });
  const { queries, mutations } = queryClient.getDefaultOptions();
  queryClient.setDefaultOptions({
    queries: { ...queries, retryDelay: 0 },
    mutations: { ...mutations, retryDelay: 0 },
  });
  configureApiClients(client, queryClient);
  const wrapper = ({ children }: { children: ReactNode }) => (
    <QueryClientProvider client={queryClient}>
      <MavuClientProvider client={client}>{children}</MavuClientProvider>
    </QueryClientProvider>
  );
  return {
    client,
    queryClient,
    persister,
    storage,
    wrapper,
    sent,
    lines: () => sent.map(({ line }) => line),
  };
}
