// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { expect, it, vi } from "vitest";
import { createTestBackend } from "#/src/api/testing";
import { useLeaveDeletedAccount } from "./use-leave-deleted-account";

const signOut = vi.hoisted(() => vi.fn(async () => {}));
vi.mock("#/src/foundation/sign-out", async (original) => ({
  ...(await original<object>()),
  useSignOut: () => signOut,
}));
vi.mock("#/src/db/provider", () => ({ useDbRepos: () => ({ whenReady: new Promise(() => {}) }) }));

it("leaves a deleted account also where its words can't be reached yet", async () => {
  createTestBackend({});
  const { result } = renderHook(useLeaveDeletedAccount);
  await result.current({ preserveStatus: true }, { isGone: true });
  expect(signOut).toHaveBeenCalledExactlyOnceWith({ preserveStatus: true });
});
