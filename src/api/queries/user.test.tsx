// @vitest-environment jsdom
import { act, renderHook, waitFor } from "@testing-library/react";
import { describe, expect, it, onTestFinished, vi } from "vitest";
import { createTestBackend, refusal } from "../testing";
import type { PatchUserBody, User } from "../types";
import {
  applyUserChange,
  ensureUser,
  getUserFromCache,
  refetchUser,
  useGetUser,
  useUpdateUser,
  useUserCountryCode,
} from "./user";

const RECORD = { id: "u", name: "Ann", is_name_valid: false, email: "a@b.cc", is_email_valid: true, ssn: "" };

it("selects from the user once there is one", async () => {
  const { wrapper } = createTestBackend({ "GET /users/me": { ...RECORD, country_code: "CA" } });
  const select = vi.fn((user: User) => user.id);
  const { result } = renderHook(() => ({ id: useGetUser(select).data, country: useUserCountryCode() }), {
    wrapper,
  });
  expect(result.current).toEqual({ id: undefined, country: "US" });
  expect(select).not.toHaveBeenCalled();
  await waitFor(() => expect(result.current).toEqual({ id: "u", country: "CA" }));
});

it("answers whoever waits for the user, though the backend tells of a change meanwhile", async () => {
  const never = new Promise(() => {});
  const answers = [never, never, RECORD];
  const { lines } = createTestBackend({ "GET /users/me": () => answers.shift() });
  const waiting = ensureUser();
  for (const count of [1, 2]) {
    await vi.waitFor(() => expect(lines()).toHaveLength(count));
    void refetchUser();
  }
  expect(await waiting).toEqual(RECORD);
  expect(lines()).toHaveLength(3);
});

it("asks once more when an answer gets lost", async () => {
  vi.useFakeTimers();
  onTestFinished(() => void vi.useRealTimers());
  const answers = [new Promise(() => {}), RECORD];
  createTestBackend({ "GET /users/me": () => answers.shift() });
  const waiting = ensureUser();
  await vi.advanceTimersByTimeAsync(5_000);
  expect(await waiting).toEqual(RECORD);
});

describe("a change shown before it is confirmed", () => {
  it.each<[string, PatchUserBody, Partial<User>]>([
    ["a new address is unconfirmed", { email: "x@y.zz" }, { email: "x@y.zz", is_email_valid: false }],
    ["the same address stays confirmed", { email: "a@b.cc" }, { is_email_valid: true }],
    ["a name counts as valid", { name: "Bea" }, { name: "Bea", is_name_valid: true }],
    ["a social security number is left out", { ssn: "6789" }, { ssn: "" }],
  ])("%s", (_what, body, expected) => {
    const user = { ...RECORD } as User;
    applyUserChange(user, body);
    expect(user).toEqual({ ...RECORD, ...expected });
  });

  it("is taken back when the backend refuses it", async () => {
    const { wrapper } = createTestBackend({ "GET /users/me": RECORD, "PATCH /users/me": () => refusal(422) });
    const { result } = renderHook(
      () => ({ name: useGetUser(({ name }) => name).data, update: useUpdateUser() }),
      {
        wrapper,
      },
    );
    await waitFor(() => expect(result.current.name).toBe("Ann"));
    await act(() => result.current.update.mutateAsync({ body: { name: "Bea" } }).catch(() => {}));
    expect(getUserFromCache()).toEqual(RECORD);
  });
});
