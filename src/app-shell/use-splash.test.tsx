// @vitest-environment jsdom
import { act, renderHook } from "@testing-library/react";
import { afterEach, beforeEach, expect, it, vi } from "vitest";

const { hide, state } = vi.hoisted(() => ({
  hide: vi.fn(),
  state: { status: "unauthed", settled: false, restoreReady: false },
}));

vi.mock("#/src/platform/splash", () => ({ splash: { hide } }));
vi.mock("#/src/services/auth/routing", () => ({
  useAuthRoutingStore: (select: (value: typeof state) => unknown) => select(state),
}));
vi.mock("#/src/services/auth/migration-settled", () => ({
  useAuthMigrationSettledStore: (select: (value: typeof state) => unknown) => select(state),
}));
vi.mock("#/src/api/query-client", () => ({ useQueryRestoreReady: () => state.restoreReady }));

import { useSplash } from "./use-splash";

beforeEach(() => {
  vi.useFakeTimers();
  hide.mockClear();
  Object.assign(state, { status: "unauthed", settled: false, restoreReady: false });
});
afterEach(() => vi.useRealTimers());

it.each([
  { status: "unauthed", waitsFor: "settled", not: "restoreReady" },
  { status: "deleting-account", waitsFor: "settled", not: "restoreReady" },
  { status: "authed", waitsFor: "restoreReady", not: "settled" },
])("waits for $waitsFor while the user is $status", ({ status, waitsFor, not }) => {
  Object.assign(state, { status, [not]: true });
  const { rerender } = renderHook(useSplash);
  expect(hide).not.toHaveBeenCalled();
  Object.assign(state, { [waitsFor]: true });
  rerender();
  expect(hide).toHaveBeenCalledTimes(1);
  act(() => vi.advanceTimersByTime(5000));
  expect(hide).toHaveBeenCalledTimes(1);
});

it("waits three seconds at most", () => {
  renderHook(useSplash);
  act(() => vi.advanceTimersByTime(2999));
  expect(hide).not.toHaveBeenCalled();
  act(() => vi.advanceTimersByTime(1));
  expect(hide).toHaveBeenCalledTimes(1);
});
