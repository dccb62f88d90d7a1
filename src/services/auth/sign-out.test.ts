// @vitest-environment jsdom
import { beforeEach, expect, test, vi } from "vitest";
import { create } from "zustand";
import { queryClient } from "#/src/api/query-client";
import "#/src/app-shell/api-clients";
import { getJwt } from "#/src/api/jwt-cache";
import { registerCallActivity } from "#/src/foundation/on-call";
import { signOut } from "#/src/foundation/sign-out";
import { resetStoreAtSignOut } from "#/src/foundation/storage/sign-out-resets";
import { storeStorage } from "#/src/foundation/storage/store-storage";
import { openKeyValue } from "#/src/platform/key-value";
import { MavuRtc } from "#/src/platform/rtc";
import { authClient } from "./auth-client";
import { authRoutingActions, useAuthRoutingStore } from "./routing";
import {
  authStorage,
  isSignOutPending,
  readAuthCookie,
  readCachedSession,
  SESSION_DATA_KEY,
} from "./storage";

type Answer = { status?: number; body?: unknown; page?: string } | "hangs" | "offline";

const requests: { line: string; authorization: string | null }[] = [];
let answers: Record<string, Answer> = {};
let sessions = 0;

const lines = () => requests.map(({ line }) => line);

vi.stubGlobal("fetch", async (input: string | URL | Request, init?: RequestInit) => {
  const request = input instanceof Request ? input : new Request(input, { ...init, signal: undefined });
  const signal = init?.signal ?? request.signal;
  const line = `${request.method} ${new URL(request.url).pathname.replace(/devices\/[^/]+/, "devices/me")}`;
  requests.push({ line, authorization: request.headers.get("authorization") });
  const answer = answers[line] ?? {};
  if (answer === "offline") throw new TypeError("Failed to fetch");
  if (answer === "hangs") {
    await new Promise((_, reject) => signal.addEventListener("abort", () => reject(signal.reason)));
  }
  const { status = 200, body = {}, page } = answer as Exclude<Answer, string>;
  if (page) return new Response(page, { headers: { "Content-Type": "text/html" } });
  return Response.json(typeof body === "function" ? body() : body, { status });
});

const newSession = () => {
  const id = `user-${++sessions}`;
  return { token: `${id}-token`, user: { id, onboardingCompleted: true } };
};

async function signIn() {
  const { error } = await authClient.phoneNumber.verify({ phoneNumber: "+12125550123", code: "4242" });
  expect(error).toBeNull();
  authRoutingActions.markAuthed(true);
}

beforeEach(async () => {
  vi.restoreAllMocks();
  sessions = 0;
  answers = {
    "POST /api/auth/phone-number/verify": { body: newSession },
    "GET /api/auth/token": { body: { token: "a.jwt" } },
    "GET /api/auth/get-session": "offline",
  };
  await signIn();
  requests.length = 0;
});

test("a sign-out leaves nothing of the user behind", async () => {
  const calls = create(() => ({ active: "none" }));
  const endAllCalls = vi.spyOn(MavuRtc, "endAllCalls").mockImplementation(async () => {
    calls.setState({ active: "ending" });
  });
  resetStoreAtSignOut("calls", calls);
  storeStorage.set("mavu.store.favorites", '{"state":{"favoriteIds":["1"]},"version":2}');
  openKeyValue("mavu.queries").set("rq-user", "{}");
  queryClient.setQueryData(["user"], { name: "Robin" });

  await signOut();

  expect(lines()).toEqual([
    "GET /api/auth/token",
    "POST /api/v1/analytics/batch",
    "PATCH /api/v1/devices/me",
    "POST /api/auth/sign-out",
  ]);
  expect(requests[2]?.authorization).toBe("Bearer a.jwt");
  expect(endAllCalls).toHaveBeenCalled();
  expect(calls.getState()).toEqual({ active: "none" });
  expect(queryClient.getQueryCache().getAll()).toEqual([]);
  expect(storeStorage.getString("mavu.store.favorites")).toBeUndefined();
  expect(openKeyValue("mavu.queries").getAllKeys()).toEqual([]);
  expect(openKeyValue("mavu.auth.session").getAllKeys()).toEqual([]);
  expect(useAuthRoutingStore.getState().status).toBe("unauthed");

  requests.length = 0;
  expect(await getJwt()).toBeUndefined();
  expect(lines()).not.toContain("GET /api/auth/token");
});

test("no failure on the way keeps the user signed in", async () => {
  answers["PATCH /api/v1/devices/me"] = { status: 401 };
  answers["POST /api/auth/sign-out"] = "offline";
  vi.spyOn(MavuRtc, "endAllCalls").mockRejectedValue(new Error("no line"));
  vi.spyOn(MavuRtc, "setCallsEnabled").mockImplementation(() => {
    throw new Error("no line");
  });

  await signOut();

  expect(readAuthCookie()).toBe("unauthenticated");
  expect(readCachedSession()).toBeNull();
});

test("options keep the screen up and spare the backend", async () => {
  await signOut({ preserveStatus: true, skipDeviceSignOut: true });

  expect(useAuthRoutingStore.getState().status).toBe("authed");
  expect(lines()).not.toContain("PATCH /api/v1/devices/me");
});

test("callers at the same time share one run", async () => {
  await Promise.all([signOut(), signOut({ skipDeviceSignOut: true }), signOut()]);

  expect(lines().filter((line) => line === "POST /api/auth/sign-out")).toHaveLength(1);
});

test("who signs in while the last user's sign-out still waits stays signed in", async () => {
  answers["PATCH /api/v1/devices/me"] = "hangs";
  queryClient.setQueryData(["user"], { name: "Robin" });
  const leaving = signOut();
  await vi.waitFor(() => expect(lines()).toContain("PATCH /api/v1/devices/me"));

  await signIn();
  await leaving;

  expect(queryClient.getQueryData(["user"])).toBeUndefined();
  expect(readCachedSession()?.user?.id).toBe("user-2");
  expect(readAuthCookie()).toBe("authenticated");
  expect(useAuthRoutingStore.getState().status).toBe("authed");
});

test("data that cannot be cleared now is cleared before the next user's session begins", async () => {
  const notes = create(() => ({ text: "" }));
  resetStoreAtSignOut("notes", notes);
  notes.setState({ text: "of the last user" });
  vi.spyOn(notes, "setState").mockImplementationOnce(() => {
    throw new Error("disk full");
  });

  await expect(signOut()).rejects.toThrow("left data");
  expect(readCachedSession()).toBeNull();
  expect(isSignOutPending()).toBe(true);

  await signIn();
  expect(notes.getState().text).toBe("");
  expect(isSignOutPending()).toBe(false);
  expect(readAuthCookie()).toBe("authenticated");
});

test("the phone goes on telling that its user has left, with that user's token, until somebody signs in", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  const tries = () => requests.filter(({ line }) => line === "PATCH /api/v1/devices/me");
  answers["PATCH /api/v1/devices/me"] = { status: 503 };
  const leaving = signOut();
  await vi.advanceTimersByTimeAsync(3_000);
  await leaving;
  expect(useAuthRoutingStore.getState().status).toBe("unauthed");
  const { length } = tries();
  await vi.advanceTimersByTimeAsync(4_000);
  expect(tries()).toHaveLength(length + 1);
  expect(new Set(tries().map(({ authorization }) => authorization))).toEqual(new Set(["Bearer a.jwt"]));

  requests.length = 0;
  await signIn();
  const leavingAgain = signOut();
  await vi.advanceTimersByTimeAsync(3_000);
  await leavingAgain;
  await signIn();
  requests.length = 0;
  await vi.advanceTimersByTimeAsync(60_000);
  expect(tries()).toEqual([]);
  vi.useRealTimers();
});

test.each([
  ["another user finds nothing of them", "user-2", undefined],
  ["they find everything again", "user-1", "Hello, this is Robin."],
])("the service ended a user's session: %s", async (_what, id, expected) => {
  const replies = create(() => ({ greeting: undefined as string | undefined }));
  resetStoreAtSignOut("replies", replies);
  replies.setState({ greeting: "Hello, this is Robin." });
  queryClient.setQueryData(["greeting"], "Hello, this is Robin.");
  authStorage.set(SESSION_DATA_KEY, "{}");
  authRoutingActions.markUnauthed();

  answers["POST /api/auth/phone-number/verify"] = {
    body: { token: "new", user: { id, onboardingCompleted: true } },
  };
  await signIn();
  expect(replies.getState().greeting).toBe(expected);
  expect(queryClient.getQueryData(["greeting"])).toBe(expected);
  expect(readCachedSession()?.user?.id).toBe(id);
  expect(useAuthRoutingStore.getState().status).toBe("authed");
});

test("a hotspot's page ends no session", async () => {
  answers["GET /api/auth/get-session"] = { page: "<html>" };
  await expect(authClient.getSession()).rejects.toThrow();
  expect(readCachedSession()?.user?.id).toBe("user-1");
});

test.each([
  ["the service ended", "GET /api/auth/token", { code: "UNAUTHORIZED" }],
  ["whose account is gone", "GET /api/auth/get-session", { code: "ACCOUNT_DELETED" }],
])("a session %s cuts off no call, and is left after it", async (_which, line, body) => {
  const endAllCalls = vi.spyOn(MavuRtc, "endAllCalls");
  const calls = create(() => ({ size: 1 }));
  registerCallActivity({
    isConnected: () => true,
    hasCalls: () => calls.getState().size > 0,
    subscribe: calls.subscribe,
  });
  answers[line] = { status: 401, body };
  await Promise.allSettled([getJwt(), authClient.getSession()]);
  await new Promise((resolve) => setTimeout(resolve, 20));
  expect(endAllCalls).not.toHaveBeenCalled();
  expect(useAuthRoutingStore.getState().status).toBe("authed");

  calls.setState({ size: 0 });
  await vi.waitFor(() => expect(readAuthCookie()).toBe("unauthenticated"));
  expect(useAuthRoutingStore.getState().status).toBe("unauthed");
});
