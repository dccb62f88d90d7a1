import { hashKey } from "@tanstack/react-query";
import { beforeEach, describe, expect, it, vi } from "vitest";
import { createAppQueryClient } from "./create-query-client";
import { ApiError, NetworkError } from "./errors";
import { patchSettingsMutation } from "./options";
import { createTestBackend } from "./testing";

beforeEach(() => vi.resetModules());

const userKey = async () => {
  const { appClient } = await import("./app-client");
  const { getUserQueryKey } = await import("./options");
  return getUserQueryKey({ client: appClient });
};

describe("the restore at start", () => {
  it("brings the stored user back before it tells ready", async () => {
    const { queryStorage } = await import("./persister");
    const queryKey = await userKey();
    const state = { data: { id: "u", ssn: "6789" }, dataUpdatedAt: 1 };
    queryStorage.set(`rq-${hashKey(queryKey)}`, JSON.stringify({ queryKey, state }));

    const { getQueryRestoreSnapshot, queryClient, queryRestorePromise } = await import("./query-client");
    await queryRestorePromise;
    expect(getQueryRestoreSnapshot()).toBe(true);
    expect(queryClient.getQueryState(queryKey)).toMatchObject({ data: { id: "u" }, isInvalidated: true });
    expect(JSON.stringify(queryClient.getQueryData(queryKey))).not.toContain("6789");
    queryStorage.clearAll();
  });

  it("tells ready although the storage fails", async () => {
    const { persister } = await import("./persister");
    vi.spyOn(persister, "retrieveQuery").mockRejectedValue(new Error("no storage"));
    const { getQueryRestoreSnapshot, queryClient, queryRestorePromise } = await import("./query-client");
    await queryRestorePromise;
    expect(getQueryRestoreSnapshot()).toBe(true);
    expect(queryClient.getQueryData(await userKey())).toBeUndefined();
  });
});

it("ends with the session what was still being tried, so that it never reaches the next user's account", async () => {
  const { queryClient, client, lines } = createTestBackend({
    "PATCH /settings": () => Promise.reject(new TypeError("Failed to fetch")),
  });
  const { mutationFn } = patchSettingsMutation({ client });
  const change = queryClient
    .getMutationCache()
    .build(queryClient, { mutationFn, retry: true, retryDelay: 5 });
  const refused = vi.fn();
  change.execute({ body: { block_spam_calls: true } }).catch(refused);
  await vi.waitFor(() => expect(lines().length).toBeGreaterThan(1));

  queryClient.clear();
  const { length } = lines();
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(lines()).toHaveLength(length);
  expect(refused).not.toHaveBeenCalled();
});

describe("the log of failures", () => {
  const refusal = (status: number) => new ApiError(status, "c", "t", "GET", "/");

  it.each([
    ["no network", new NetworkError("GET", "/"), "warn"],
    ["a server error", refusal(503), "error"],
    ["a missing endpoint", refusal(404), "error"],
    ["a refusal", refusal(409), undefined],
    ["an expired session", refusal(401), undefined],
  ])("%s", async (_what, error, level) => {
    const logger = { warn: vi.fn(), error: vi.fn() };
    const onMutationError = vi.fn();
    const client = createAppQueryClient(
      { persisterFn: async (fetch, context) => fetch(context) },
      {
        onMutationError,
        logger,
      },
    );
    const queryFn = vi.fn(() => Promise.reject(error));
    await expect(client.query({ queryKey: ["q"], queryFn, retryDelay: 0 })).rejects.toBe(error);

    const fail = (meta?: { silent: true }) =>
      client
        .getMutationCache()
        .build(client, { mutationFn: () => Promise.reject(error), retry: false, meta })
        .execute(undefined)
        .catch(() => {});
    await fail();
    await fail({ silent: true });

    const counts = { warn: logger.warn.mock.calls.length, error: logger.error.mock.calls.length };
    expect(counts).toEqual({ warn: 0, error: 0, ...(level && { [level]: 3 }) });
    expect(onMutationError).toHaveBeenCalledOnce();
  });
});
