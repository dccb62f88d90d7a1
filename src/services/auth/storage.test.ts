import { expect, test } from "vitest";
import {
  authStorage,
  BEARER_TOKEN_KEY,
  COOKIE_KEY,
  readAuthCookie,
  readBearerSessionToken,
  readCachedOnboardingCompleted,
  SESSION_DATA_KEY,
  SIGN_OUT_PENDING_KEY,
  setBearerSessionToken,
} from "./storage";

const cookie = { [COOKIE_KEY]: '{"__Secure-better-auth.session_token":{"value":"t"}}' };
const session = { [SESSION_DATA_KEY]: '{"user":{"id":"1"},"session":{}}' };
const bearer = { [BEARER_TOKEN_KEY]: "token" };

test.each([
  ["nothing", {}, "unauthenticated"],
  ["an empty cookie record", { [COOKIE_KEY]: "{}" }, "unauthenticated"],
  ["another cookie", { [COOKIE_KEY]: '{"theme":{"value":"x"}}' }, "unauthenticated"],
  ["a broken cookie record", { [COOKIE_KEY]: "{" }, "unauthenticated"],
  ["a session cookie, whatever its prefix", cookie, "authenticated"],
  ["a bearer token alone", bearer, "unauthenticated"],
  ["a bearer token with its user", { ...bearer, ...session }, "authenticated"],
  [
    "a session whose sign-out is pending",
    { ...cookie, ...bearer, ...session, [SIGN_OUT_PENDING_KEY]: "true" },
    "unauthenticated",
  ],
])("at start, %s", (_stored, entries, expected) => {
  authStorage.clearAll();
  for (const [key, value] of Object.entries(entries)) authStorage.set(key, value);
  expect(readAuthCookie()).toBe(expected);
});

test.each([
  ['{"user":{"onboardingCompleted":true}}', true],
  ['{"user":{"onboardingCompleted":"yes"}}', null],
  ["null", null],
  ["not json", null],
])("the stored session %s tells of onboarding: %s", (stored, expected) => {
  authStorage.set(SESSION_DATA_KEY, stored);
  expect(readCachedOnboardingCompleted()).toBe(expected);
});

test("a blank bearer token replaces nothing", () => {
  setBearerSessionToken("  token ");
  setBearerSessionToken("   ");
  expect(readBearerSessionToken()).toBe("token");
});
