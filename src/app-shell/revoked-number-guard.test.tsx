// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";
import { isRevokedNumber } from "#/src/api/revoked-number";
import type { User } from "#/src/api/types";
import { registerCallActivity } from "#/src/foundation/on-call";
import { useRevokedNumberSessionGuard } from "./revoked-number-guard";

type Answer = Partial<User> | undefined | Error;

const { query, signOut } = vi.hoisted(() => ({
  query: { cached: {} as Partial<User>, isFetchedAfterMount: true, answers: [] as Answer[] },
  signOut: vi.fn<() => Promise<void>>(),
}));

const refetch = vi.hoisted(() => vi.fn());

vi.mock("#/src/api/queries/user", () => ({
  useGetUser: (select: (user: Partial<User>) => unknown) => {
    refetch.mockImplementation(async () => {
      const answer = query.answers.shift();
      if (answer instanceof Error) throw answer;
      return { data: answer && select(answer) };
    });
    return { data: select(query.cached), isFetchedAfterMount: query.isFetchedAfterMount, refetch };
  },
}));
vi.mock("#/src/foundation/sign-out", () => ({ useSignOut: () => signOut }));

const revoked = { quendo_number: "revoked-number:+12125550100" };
const valid = { quendo_number: "+12125550100" };

beforeEach(() => {
  vi.useFakeTimers();
  signOut.mockReset().mockResolvedValue();
  Object.assign(query, { cached: revoked, isFetchedAfterMount: true, answers: [] });
});
afterEach(() => vi.useRealTimers());

const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms));

it("signs out once the backend confirms the revocation", async () => {
  query.answers = [revoked];
  const { rerender } = renderHook(useRevokedNumberSessionGuard);
  await wait(0);
  rerender();
  await wait(5000);
  expect(signOut).toHaveBeenCalledExactlyOnceWith();
});

it.each([
  ["a record from storage", { isFetchedAfterMount: false }],
  ["a valid number", { cached: valid }],
  ["a suspended user", { cached: { ...revoked, suspended: true } }],
  ["a revocation that the backend takes back", { answers: [valid] }],
])("lets %s be", async (_case, state) => {
  Object.assign(query, state);
  renderHook(useRevokedNumberSessionGuard);
  await wait(5000);
  expect(signOut).not.toHaveBeenCalled();
});

it("tries again after a second when the backend or the sign-out fails", async () => {
  query.answers = [new Error("offline"), undefined, revoked, revoked];
  signOut.mockRejectedValueOnce(new Error("refused"));
  renderHook(useRevokedNumberSessionGuard);
  await wait(1999);
  expect(signOut).not.toHaveBeenCalled();
  await wait(1);
  expect(signOut).toHaveBeenCalledTimes(1);
  await wait(5000);
  expect(signOut).toHaveBeenCalledTimes(2);
});

it("cuts off no call", async () => {
  query.answers = [revoked];
  let hasCalls = true;
  const listeners = new Set<() => void>();
  registerCallActivity({
    isConnected: () => hasCalls,
    hasCalls: () => hasCalls,
    subscribe: (listener) => {
      listeners.add(listener);
      return () => listeners.delete(listener);
    },
  });
  renderHook(useRevokedNumberSessionGuard);
  await wait(5000);
  expect(signOut).not.toHaveBeenCalled();
  hasCalls = false;
  for (const listener of listeners) listener();
  await wait(0);
  expect(signOut).toHaveBeenCalledOnce();
});

it("stops when the signed-in screens go away", async () => {
  query.answers = [new Error("offline"), revoked];
  const { unmount } = renderHook(useRevokedNumberSessionGuard);
  await wait(10);
  unmount();
  await wait(5000);
  expect(signOut).not.toHaveBeenCalled();
});

it("knows a revoked number by its marker alone", () => {
  expect([null, undefined, 7, "+12125550100", "a revoked-number here"].map(isRevokedNumber)).toEqual([
    false,
    false,
    false,
    false,
    true,
  ]);
});
