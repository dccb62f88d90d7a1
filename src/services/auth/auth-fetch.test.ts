import { expect, test, vi } from "vitest";
import {
  createBearerFetch,
  createPageRefusingFetch,
  createSignedOutFetch,
  createTimedFetch,
  type FetchFn,
} from "./auth-fetch";
import {
  clearAuthStorage,
  markSignOutPending,
  readBearerSessionToken,
  setBearerSessionToken,
} from "./storage";

const TOKEN_URL = "https://auth.test/api/auth/token";

test("the token of a former install is sent until the service refuses it", async () => {
  const answers = [new Response(), new Response(), new Response(null, { status: 401 }), new Response()];
  const send = vi.fn<FetchFn>(async () => answers.shift() as Response);
  const authorization = (call: number) =>
    new Headers(send.mock.calls[call]?.[1]?.headers).get("authorization");
  const authFetch = createBearerFetch(send);
  setBearerSessionToken("kept");

  await authFetch(TOKEN_URL, { headers: { "X-Own": "1" } });
  await authFetch(TOKEN_URL, { headers: { Authorization: "Bearer own" } });
  await authFetch(TOKEN_URL);
  await authFetch(TOKEN_URL);

  expect([0, 1, 2, 3].map(authorization)).toEqual(["Bearer kept", "Bearer own", "Bearer kept", null]);
  expect(new Headers(send.mock.calls[0]?.[1]?.headers).get("x-own")).toBe("1");
  expect(readBearerSessionToken()).toBeNull();
});

test("a request ends with its time or with its caller", async () => {
  vi.useFakeTimers();
  const hanging = createTimedFetch(
    (_url, init) =>
      new Promise((_, reject) => init?.signal?.addEventListener("abort", () => reject(new Error("aborted")))),
    1_000,
  );
  const timedOut = expect(hanging(TOKEN_URL)).rejects.toThrow("aborted");
  await vi.advanceTimersByTimeAsync(1_000);
  await timedOut;

  const caller = new AbortController();
  const given = expect(hanging(TOKEN_URL, { signal: caller.signal })).rejects.toThrow("aborted");
  caller.abort();
  await given;
  expect(vi.getTimerCount()).toBe(0);
});

test("neither a hotspot's page nor nothing at all is an answer; that there is no session is one", async () => {
  const page = { headers: { "Content-Type": "text/html" } };
  const answers = [new Response("<html>", page), new Response(), Response.json(null)];
  const authFetch = createPageRefusingFetch(async () => answers.shift() as Response);
  await expect(authFetch(TOKEN_URL)).rejects.toThrow();
  await expect(authFetch(TOKEN_URL)).rejects.toThrow();
  expect(await (await authFetch(TOKEN_URL)).json()).toBeNull();
});

test("an unfinished sign-out's session wakes nobody at the next start", async () => {
  const send = vi.fn<FetchFn>(async () => Response.json({ user: {} }));
  const authFetch = createSignedOutFetch(send);
  const askForSession = async () => (await authFetch("https://auth.test/api/auth/get-session")).json();

  expect(await askForSession()).toBeNull();
  setBearerSessionToken("token");
  expect(await askForSession()).toEqual({ user: {} });
  markSignOutPending();
  expect(await askForSession()).toBeNull();
  // The sign-out itself still needs the session.
  await authFetch(TOKEN_URL);
  expect(send).toHaveBeenCalledTimes(2);
  clearAuthStorage();
});
