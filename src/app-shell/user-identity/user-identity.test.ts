// @vitest-environment jsdom
import { renderHook } from "@testing-library/react";
import { beforeEach, expect, it, vi } from "vitest";
import type { User } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import {
  clearFacebookAdvancedMatchingUserData,
  syncFacebookAdvancedMatchingUserData,
} from "./advanced-matching";
import { UserIdentitySync } from "./user-identity-sync";

const { session, backend, setFacebookUserData, identify } = vi.hoisted(() => ({
  session: { isLoading: true, isAuthenticated: false, user: null as object | null },
  backend: { user: undefined as Partial<User> | undefined },
  setFacebookUserData: vi.fn<(data: object | null) => Promise<void>>(),
  identify: vi.fn(async () => {}),
}));

vi.mock("#/src/analytics/analytics", () => ({ analytics: { identify } }));
vi.mock("#/src/services/auth/auth-client", () => ({ useSession: () => session }));
vi.mock("#/src/api/queries/user", () => {
  let last: unknown;
  return {
    useGetUser: (select: (user: Partial<User>) => unknown, { enabled }: { enabled: boolean }) => {
      const data = enabled && backend.user ? select(backend.user) : undefined;
      if (JSON.stringify(data) !== JSON.stringify(last)) last = data;
      return { data: last };
    },
  };
});
vi.mock("#/src/analytics/native-bridge", () => ({
  setFacebookUserData,
  measureFirebaseOnDeviceConversionForAppVersion: () => {},
}));

const warn = vi.spyOn(console, "warn").mockImplementation(() => {});
vi.spyOn(console, "info").mockImplementation(() => {});

beforeEach(async () => {
  setFacebookUserData.mockResolvedValue();
  await clearFacebookAdvancedMatchingUserData();
  vi.clearAllMocks();
});

const observed = () => {
  getLogger("test").info("look");
  const { context } = globalThis.__phone.remoteLog.records().at(-1) ?? {};
  return {
    logged: [context?.["user.id"], context?.["user.email"]],
    reported: globalThis.__phone.crashReporter.user(),
  };
};

it("learns the session's user, then the backend's record, and forgets both at sign-out", () => {
  const { rerender } = renderHook(UserIdentitySync);
  expect(setFacebookUserData).not.toHaveBeenCalled();

  const user = { externalId: "U1", email: " 12125550100@Phone.Mavu.INVALID " };
  Object.assign(session, { isLoading: false, isAuthenticated: true, user });
  rerender();
  expect(observed()).toEqual({ logged: ["U1", undefined], reported: { id: "U1", email: undefined } });
  expect(setFacebookUserData.mock.calls).toEqual([[{ externalId: "u1" }]]);

  backend.user = { id: "U1", email: "Ada@Example.org", personal_number: "+12125550100" };
  rerender();
  expect(observed()).toEqual({
    logged: ["U1", "Ada@Example.org"],
    reported: { id: "U1", email: "Ada@Example.org" },
  });
  expect(setFacebookUserData).toHaveBeenLastCalledWith({
    externalId: "u1",
    email: "ada@example.org",
    phone: "12125550100",
  });
  expect(identify).toHaveBeenLastCalledWith("U1", {});

  Object.assign(session, { isAuthenticated: false, user: null });
  rerender();
  expect(observed()).toEqual({ logged: [undefined, undefined], reported: null });
  expect(setFacebookUserData).toHaveBeenLastCalledWith(null);
});

it.each([
  ["+12125550100", "12125550100"],
  ["12125550100", undefined],
  ["+1234567890123456", undefined],
  ["+02125550100", undefined],
])("matches the phone number %s as %s", async (phoneNumber, phone) => {
  await syncFacebookAdvancedMatchingUserData({ userId: "a", phoneNumber });
  expect(setFacebookUserData.mock.calls).toStrictEqual([[{ externalId: "a", ...(phone && { phone }) }]]);
});

it("sends the same data once, unless it failed", async () => {
  const user = { userId: " A ", email: "a@example.org" };
  setFacebookUserData.mockRejectedValueOnce(new Error("offline"));
  await syncFacebookAdvancedMatchingUserData(user);
  expect(warn).toHaveBeenCalledTimes(1);
  await syncFacebookAdvancedMatchingUserData(user);
  await syncFacebookAdvancedMatchingUserData({ ...user, email: " A@example.org" });
  expect(setFacebookUserData).toHaveBeenCalledTimes(2);
  await syncFacebookAdvancedMatchingUserData({ ...user, email: "b@example.org" });
  expect(setFacebookUserData).toHaveBeenCalledTimes(3);
});

it("clears instead of sending an id of spaces", async () => {
  await syncFacebookAdvancedMatchingUserData({ userId: "  ", email: "a@example.org" });
  expect(setFacebookUserData.mock.calls).toEqual([[null]]);
});
