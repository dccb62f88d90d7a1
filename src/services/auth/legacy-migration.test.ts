/*
 * Runs the migration against a fake backend and real key-value storage, and checks three things:
 * the reported result, the stored bearer token and the number of requests sent. The request count
 * tells a skipped attempt from a failed one, since both leave no token behind.
 */
import { beforeEach, expect, test } from "vitest";
import { createTestBackend, refusal } from "#/src/api/testing";
import { openKeyValue } from "#/src/platform/key-value";
import { useNotificationStore } from "#/src/services/notifications/store";
import { endMigrationAttempts, migrateLegacyAuthIfNeeded } from "./legacy-migration";
import { authStorage, readBearerSessionToken } from "./storage";

const formerApp = openKeyValue("mmkv.default");
const MIGRATE = "POST /auth/migrate-provider";

beforeEach(() => {
  // The migration's own history has to go too: a done mark left by one test would make the next
  // one skip.
  for (const storage of [formerApp, authStorage, openKeyValue("mavu.auth.migration")]) storage.clearAll();
  formerApp.set("quendo-auth-storage", '{"state":{"sessionId":"former"}}');
  useNotificationStore.setState({ deviceToken: "push" });
});

test("a phone without a former install asks nothing", async () => {
  // Replaces the value from `beforeEach`. A blank session id and a null provider both count as no
  // sign of a user, so not even one request goes out.
  formerApp.set("quendo-auth-storage", '{"state":{"sessionId":" ","authProvider":null}}');
  const { sent } = createTestBackend({});
  expect(await migrateLegacyAuthIfNeeded()).toMatchObject({
    result: "skipped",
    reason: "no_legacy_auth_data",
  });
  expect(sent).toEqual([]);
});

test("a former install's user stays signed in, once", async () => {
  // `migrateCandidate` hands the token on with its spaces, so the expectation of "session" also
  // covers the trimming on the way into storage.
  const { sent } = createTestBackend({ [MIGRATE]: { token: " session " } });
  expect(await migrateLegacyAuthIfNeeded()).toMatchObject({ result: "migrated", lastStatus: 200 });
  expect(readBearerSessionToken()).toBe("session");
  expect(sent).toHaveLength(1);

  expect(await migrateLegacyAuthIfNeeded()).toMatchObject({ result: "skipped" });
  expect(sent).toHaveLength(1);
});

test("who signed out on purpose isn't signed in again at the next start", async () => {
  // Only the done mark is set here; the former install's data is still there and the backend would
  // answer with a token.
  endMigrationAttempts();
  createTestBackend({ [MIGRATE]: { token: "session" } });
  expect(await migrateLegacyAuthIfNeeded()).toMatchObject({ result: "skipped" });
  expect(readBearerSessionToken()).toBeNull();
});

test.each([
  ["refuses", refusal(404, "device_not_found"), { lastStatus: 404, lastErrorCode: "device_not_found" }],
  ["names no session", {}, { lastStatus: 200 }],
])("when the backend %s, the next start may try again", async (_case, answer, last) => {
  const { sent } = createTestBackend({ [MIGRATE]: answer });
  expect(await migrateLegacyAuthIfNeeded()).toMatchObject({
    result: "failed",
    reason: "exhausted_candidates",
    ...last,
  });
  expect(readBearerSessionToken()).toBeNull();
  // Each call has one candidate and sends one request. A failure sets no done mark, so the second
  // call asks again, which makes two.
  await migrateLegacyAuthIfNeeded();
  expect(sent).toHaveLength(2);
});
