import { beforeEach, expect, test, vi } from "vitest";
import {
  type AuthTokenAnswer,
  clearJwtCache,
  forgetFailedFetch,
  getJwt,
  registerAuthTokenFn,
  registerDeadSessionHandler,
  resetDeadSessionSignOutFlag,
} from "./jwt-cache";

const MINUTE = 60_000;
const refused = (status: number): AuthTokenAnswer => ({ data: null, error: { status } });
const granted = (token: string): AuthTokenAnswer => ({ data: { token }, error: null });
const jwt = (payload: object) =>
  `header.${Buffer.from(JSON.stringify(payload)).toString("base64url")}.signature`;

const ask = vi.fn<() => Promise<AuthTokenAnswer>>();

beforeEach(() => {
  vi.useFakeTimers();
  ask.mockReset();
  registerAuthTokenFn(ask);
  clearJwtCache();
});

test("callers at the same time share one request", async () => {
  ask.mockResolvedValue(granted("a"));
  expect(await Promise.all([getJwt(), getJwt(), getJwt()])).toEqual(["a", "a", "a"]);
  expect(ask).toHaveBeenCalledTimes(1);
});

test.each([
  [
    "until a minute before it expires",
    (now: number) => jwt({ exp: now / 1000 + 600, name: "Zoë?>" }),
    9 * MINUTE,
  ],
  ["for half an hour when it isn't a JWT", () => "opaque", 30 * MINUTE],
  ["for half an hour when its end isn't a number", () => jwt({ exp: "soon" }), 30 * MINUTE],
])("a token is kept %s", async (_case, createToken, lifetime) => {
  vi.setSystemTime(1_800_000_000_000);
  ask.mockResolvedValue(granted(createToken(Date.now())));
  await getJwt();
  vi.advanceTimersByTime(lifetime - 1);
  await getJwt();
  expect(ask).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1);
  await getJwt();
  expect(ask).toHaveBeenCalledTimes(2);
});

test("after a failure nobody asks again for five seconds, but who can't wait", async () => {
  ask.mockRejectedValueOnce(new Error("offline")).mockResolvedValue(granted("a"));
  expect(await getJwt()).toBeUndefined();
  vi.advanceTimersByTime(4_999);
  expect(await getJwt()).toBeUndefined();
  expect(ask).toHaveBeenCalledTimes(1);
  vi.advanceTimersByTime(1);
  expect(await getJwt()).toBe("a");

  clearJwtCache();
  ask.mockRejectedValueOnce(new Error("offline"));
  expect(await getJwt()).toBeUndefined();
  forgetFailedFetch();
  expect(await getJwt()).toBe("a");
  forgetFailedFetch();
  await getJwt();
  expect(ask).toHaveBeenCalledTimes(4);
});

test("an answer that got lost holds nobody up: the token is asked for again", async () => {
  ask.mockReturnValueOnce(new Promise(() => {})).mockResolvedValue(granted("a"));
  const token = getJwt();
  await vi.advanceTimersByTimeAsync(3_000);
  expect(await token).toBe("a");
  expect(vi.getTimerCount()).toBe(0);
});

test("a token that arrives after the cache was cleared reaches nobody", async () => {
  let answer = (_: AuthTokenAnswer) => {};
  ask.mockReturnValueOnce(new Promise((resolve) => (answer = resolve))).mockResolvedValue(granted("new"));
  const early = getJwt();
  clearJwtCache();
  expect(await getJwt()).toBe("new");
  answer(granted("old"));
  expect(await early).toBeUndefined();
  expect(await getJwt()).toBe("new");
});

test("a dead session is reported once until it is armed again", async () => {
  const onDead = vi.fn();
  registerDeadSessionHandler(onDead);
  const fail = async (status: number) => {
    ask.mockResolvedValue(refused(status));
    clearJwtCache();
    await getJwt();
  };
  await fail(500);
  expect(onDead).not.toHaveBeenCalled();
  await fail(401);
  await fail(401);
  expect(onDead).toHaveBeenCalledTimes(1);
  resetDeadSessionSignOutFlag();
  await fail(401);
  expect(onDead).toHaveBeenCalledTimes(2);
});
