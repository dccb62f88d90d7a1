import { expect, it, vi } from "vitest";
import { queryStorage } from "#/src/api/persister";
import { queryClient } from "#/src/api/query-client";
import { getLastTab, rememberTab } from "#/src/foundation/navigation-memory";
import { restart } from "#/src/platform/restart";
import { recover } from "./error-boundary";

vi.mock("#/src/platform/restart", () => ({ restart: vi.fn() }));

it("opens the screen again without the answers it may have failed on, then the app, and keeps what is unsent", () => {
  queryClient.setQueryData(["calls"], "unusable");
  queryStorage.set("rq-calls", "unusable");
  queryStorage.set("unsent-changes", "{}");
  const mutationFn = () => new Promise(() => {});
  void queryClient.getMutationCache().build(queryClient, { mutationFn }).execute(undefined);
  rememberTab(["(app)", "(tabs)", "voicemail"]);
  const retry = vi.fn();

  recover(retry, Date.now());
  expect(retry).toHaveBeenCalledOnce();
  expect(queryClient.getQueryData(["calls"])).toBeUndefined();
  expect(queryStorage.getAllKeys()).toEqual(["unsent-changes"]);
  expect(queryClient.isMutating()).toBe(1);
  expect(restart).not.toHaveBeenCalled();

  // The error came back at once, and the user took a minute to press again.
  const metAgainAt = Date.now();
  vi.setSystemTime(metAgainAt + 60_000);
  recover(retry, metAgainAt);
  expect(retry).toHaveBeenCalledOnce();
  expect(restart).toHaveBeenCalledOnce();
  expect(getLastTab()).toBe("recents");

  // Another error, much later.
  recover(retry, Date.now());
  expect(retry).toHaveBeenCalledTimes(2);
  expect(restart).toHaveBeenCalledOnce();
});
