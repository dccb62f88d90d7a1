import { hashKey, type QueryClient } from "@tanstack/react-query";
import { expect, it, vi } from "vitest";
import { getRecentCallsOptions, getSettingsOptions, getUserOptions, getUserQueryKey } from "./options";
import { ensureFreshUser, ensureUser, getUserFromCache, refetchUser } from "./queries/user";
import { SSN_MASK } from "./ssn";
import { createMemoryStorage, createTestBackend, type TestAnswers } from "./testing";

const PERSIST = { meta: { persist: true } };
const settle = () => new Promise((resolve) => setTimeout(resolve, 5));

const history = (call_sid: string) => [{ calls: [{ call_sid }] }];

const startApp = (storage: ReturnType<typeof createMemoryStorage>, answers: TestAnswers) => {
  const backend = createTestBackend(answers, storage);
  const options = getRecentCallsOptions({ client: backend.client });
  const read = (queryClient: QueryClient) => queryClient.getQueryData(options.queryKey);
  return { ...backend, options, read: () => read(backend.queryClient) };
};

it("answers from storage after a restart, then from the backend", async () => {
  const storage = createMemoryStorage();
  const first = startApp(storage, { "GET /calls/recent": history("old"), "GET /calls/x": {} });
  await first.queryClient.query({ ...first.options, ...PERSIST });
  await first.queryClient.query({ queryKey: ["other"], queryFn: () => 1 });
  await settle();
  expect([...storage.items.keys()]).toEqual([`rq-${hashKey(first.options.queryKey)}`]);

  const second = startApp(storage, { "GET /calls/recent": history("new") });
  expect(await second.queryClient.query({ ...second.options, ...PERSIST })).toEqual(history("old"));
  await vi.waitFor(() => expect(second.read()).toEqual(history("new")));

  await second.persister.removeQueries();
  expect(storage.items.size).toBe(0);
});

it("never puts stored data over newer data, and drops what it can't read", async () => {
  const storage = createMemoryStorage();
  const first = startApp(storage, { "GET /calls/recent": history("old") });
  await first.queryClient.query({ ...first.options, ...PERSIST });
  await settle();
  storage.setItem("rq-broken", "{");

  const second = startApp(storage, {});
  await second.persister.restoreQueries(second.queryClient);
  expect(second.read()).toEqual(history("old"));
  expect(second.queryClient.getQueryState(second.options.queryKey)?.isInvalidated).toBe(true);
  expect(storage.items.has("rq-broken")).toBe(false);

  const third = startApp(storage, {});
  third.queryClient.setQueryData(third.options.queryKey, []);
  await third.persister.restoreQueries(third.queryClient);
  expect(third.read()).toEqual([]);
});

it.each([
  ["a hotspot's page", () => new Response("<html>", { headers: { "Content-Type": "text/html" } })],
  ["nothing", () => new Response(null, { status: 204 })],
  ["something else", () => ({ data: [] })],
  ["a list of something else", () => ["call"]],
])("takes %s for no answer, and starts without what a former version stored of it", async (_what, answer) => {
  const storage = createMemoryStorage();
  const { queryClient, options } = startApp(storage, { "GET /calls/recent": answer });
  await expect(queryClient.query({ ...options, ...PERSIST })).rejects.toThrow();
  await settle();
  expect(storage.items.size).toBe(0);

  const { queryKey } = options;
  const data = answer() instanceof Response ? "<html>" : answer();
  storage.setItem("rq-history", JSON.stringify({ queryKey, state: { data, dataUpdatedAt: 1 } }));
  const next = startApp(storage, {});
  await next.persister.restoreQueries(next.queryClient);
  expect(next.read()).toBeUndefined();
  expect(storage.items.size).toBe(0);
});

it("takes an answer without a body for no word on the user and their settings", async () => {
  const nothing = () => new Response(null, { headers: { "Content-Length": "0" } });
  const { queryClient, client } = createTestBackend({ "GET /users/me": nothing, "GET /settings": nothing });
  const reading = [
    queryClient.query({ ...getUserOptions({ client }), ...PERSIST }),
    queryClient.query({ ...getSettingsOptions({ client }), ...PERSIST }),
  ];
  expect((await Promise.allSettled(reading)).map(({ status }) => status)).toEqual(["rejected", "rejected"]);
});

it("stores nothing that arrives while a sign-out clears the cache", async () => {
  const storage = createMemoryStorage();
  const { queryClient, options } = startApp(storage, { "GET /calls/recent": history("former user's") });
  await queryClient.query({ ...options, ...PERSIST });
  queryClient.clear();
  await settle();
  expect(storage.items.size).toBe(0);
});

it("keeps the digits of a social security number off the device", async () => {
  const storage = createMemoryStorage();
  const { queryClient, client } = startApp(storage, { "GET /users/me": { id: "u", ssn: "6789" } });
  const user = await queryClient.query({ ...getUserOptions({ client }), ...PERSIST });
  await settle();
  expect(user).toEqual({ id: "u", ssn: SSN_MASK });
  expect([...storage.items.values()].join()).not.toContain("6789");
});

it("tells the user as the backend does when code asks for it", async () => {
  const storage = createMemoryStorage();
  let name = "Ann";
  const { queryClient, client, lines } = startApp(storage, {
    "GET /users/me": () => (name ? { id: "u", name } : Promise.reject(new TypeError("Failed to fetch"))),
  });
  await ensureUser();
  await settle();
  queryClient.removeQueries({ queryKey: getUserQueryKey({ client }) });
  name = "Bea";
  expect(await ensureUser()).toMatchObject({ name: "Bea" });
  expect(await ensureUser()).toMatchObject({ name: "Bea" });
  expect(lines()).toHaveLength(2);

  name = "Cleo";
  expect(await ensureFreshUser()).toMatchObject({ name: "Cleo" });
  name = "";
  await refetchUser();
  expect(getUserFromCache()).toMatchObject({ name: "Cleo" });
  await expect(refetchUser({ throwOnError: true })).rejects.toMatchObject({ name: "NetworkError" });
});
