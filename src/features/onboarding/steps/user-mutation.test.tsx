// @vitest-environment jsdom
import { onlineManager } from "@tanstack/react-query";
import { act, renderHook, waitFor } from "@testing-library/react";
import { afterEach, expect, it } from "vitest";
import { getUserFromCache, useGetUser } from "#/src/api/queries/user";
import { createTestBackend, refusal } from "#/src/api/testing";
import type { PatchUserBody } from "#/src/api/types";
import { useOnboardingUserMutation } from "./user-mutation";

const RECORD = { id: "u", name: "", is_name_valid: false, ssn: "" };

afterEach(() => onlineManager.setOnline(true));

/** `answers` are the backend's answers to the saves, in this order. */
async function openStep(answers: unknown[]) {
  const backend = createTestBackend({
    "GET /users/me": RECORD,
    "PATCH /users/me": () => answers.shift(),
  });
  const step = renderHook(() => ({ user: useGetUser(({ id }) => id), save: useOnboardingUserMutation() }), {
    wrapper: backend.wrapper,
  });
  await waitFor(() => expect(step.result.current.user.isFetching).toBe(false));
  return {
    ...backend,
    ...step,
    save: (body: PatchUserBody) => act(() => step.result.current.save.mutateAsync({ body })),
    attempts: () => backend.lines().filter((line) => line.startsWith("PATCH")).length,
  };
}

it.each([
  { what: "a failing server four times", statuses: [500, 502, 503, 500], attempts: 4 },
  { what: "a refused session twice", statuses: [401, 401], attempts: 2 },
  { what: "a deleted account once", statuses: [401], reason: "account_deleted", attempts: 1 },
  { what: "a refused value once", statuses: [422], attempts: 1 },
])("asks $what, then takes the change back", async ({ statuses, reason, attempts }) => {
  const step = await openStep(statuses.map((status) => refusal(status, "refused", reason)));
  await expect(step.save({ name: "Ann Lee" })).rejects.toMatchObject({ status: statuses.at(-1) });
  expect(step.attempts()).toBe(attempts);
  expect(getUserFromCache()).toEqual(RECORD);
});

it("tells of a failure without a network, too, instead of waiting for one", async () => {
  onlineManager.setOnline(false);
  const step = await openStep([refusal(500), refusal(422)]);
  await expect(step.save({ name: "Ann Lee" })).rejects.toMatchObject({ status: 422 });
});

it("saves after a failed attempt, and fetches the record once all saves are over", async () => {
  let finishSlow = (_answer: unknown) => {};
  const slow = new Promise((resolve) => {
    finishSlow = resolve;
  });
  const step = await openStep([slow, refusal(500), {}]);
  const first = step.result.current.save.mutateAsync({ body: { name: "Ann Lee" } });
  await step.save({ email: "ann@lee.test" });
  expect(getUserFromCache()).toEqual({ ...RECORD, name: "Ann Lee", email: "ann@lee.test" });
  const fetches = () => step.lines().filter((line) => line.startsWith("GET")).length;
  expect(fetches()).toBe(1);
  await act(async () => {
    finishSlow({});
    await first;
  });
  await waitFor(() => expect(fetches()).toBe(2));
});

it("keeps no social security digits on the device", async () => {
  const step = await openStep([{}]);
  await step.save({ ssn: "6789" });
  expect(step.sent).toContainEqual({ line: "PATCH /users/me", body: { ssn: "6789" } });
  expect(getUserFromCache()).toEqual(RECORD);
  step.unmount();
  await waitFor(() => expect(step.queryClient.getMutationCache().getAll()).toEqual([]));
});
