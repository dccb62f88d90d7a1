/*
 * Exchanges the push token of a phone with a former install for a session token, then fetches the
 * session and moves routing to the signed-in state. The component starts this once the session
 * client has stopped loading and found nobody signed in, and it reports the matter as settled
 * whatever the outcome. A done mark in storage, set after a success or a sign-out, keeps later
 * starts from trying again, while a failed attempt leaves it unset. Failures are returned as
 * results rather than thrown, so that the start of the app can't get stuck on them.
 */
import { useEffect, useRef } from "react";
import { getClient } from "#/src/api/app-client";
import { clearJwtCache } from "#/src/api/jwt-cache";
import { migrateDeviceToken } from "#/src/api/operations";
import { getLogger } from "#/src/foundation/logger";
import { openKeyValue } from "#/src/platform/key-value";
import { collectTokens } from "#/src/services/notifications/push-tokens";
import { useNotificationStore } from "#/src/services/notifications/store";
import type { AuthClient } from "./create-auth";
import { hasLegacyAuthStoreData } from "./legacy-store";
import { authMigrationSettledActions } from "./migration-settled";
import { authRoutingActions } from "./routing";
import { useAuthClient, useSession } from "./session";
import { isSignOutPending, setBearerSessionToken } from "./storage";

interface ProviderTokenCandidate {
  token: string;
  tokenType: "fcm";
}

/**
 * The outcome of one request. A refusal has a status, and `errorCode` if the body names one;
 * `threw` marks a call that ended in an exception and therefore has no status.
 */
interface MigrationAttempt {
  tokenType: string;
  /** Absent when no answer came. */
  status?: number;
  errorCode?: string;
  ok: boolean;
  threw?: boolean;
}

/**
 * `skipped` means that nothing was sent. `failed` covers both a push token that couldn't be read
 * and candidates that brought no session. The `last` fields come from the final attempt and are
 * absent if there was none.
 */
interface LegacyAuthMigrationResult {
  result: "migrated" | "skipped" | "failed";
  reason:
    | "migrated"
    | "no_legacy_auth_data"
    | "no_provider_token_candidates"
    | "token_discovery_threw"
    | "exhausted_candidates";
  candidateTypes: string[];
  attempts: MigrationAttempt[];
  lastStatus?: number;
  lastErrorCode?: string;
}

const logger = getLogger("legacy-auth-migration");
const bootstrapLogger = getLogger("legacy-auth-migration-bootstrap");

/**
 * Kept apart from the former app's storage, which this code only reads.
 */
const history = openKeyValue("mavu.auth.migration");
const DONE_KEY = "done";

/**
 * The former install's data stays on the phone for good. Once its session was taken over, or a user of this app has
 * signed out, it must not sign anyone in again.
 */
export const endMigrationAttempts = () => history.set(DONE_KEY, "true");

function selectProviderMigrationTokenCandidates(
  deviceToken: string | null,
  _voipToken: string | null,
  _platform: "android",
): ProviderTokenCandidate[] {
  // A missing or blank push token gives an empty list, which the caller reports as skipped; " push
  // " gives one candidate with the token "push".
  const token = deviceToken?.trim();
  return token ? [{ token, tokenType: "fcm" }] : [];
}

async function readProviderMigrationTokenCandidates(): Promise<ProviderTokenCandidate[]> {
  // Must finish before the store is read, because the tokens are taken from the store and not from
  // this call's result.
  await collectTokens();
  const { deviceToken, voipToken } = useNotificationStore.getState();
  return selectProviderMigrationTokenCandidates(deviceToken, voipToken, "android");
}

/**
 * Reads `error.code` from a body of unknown shape: {"error":{"code":"device_not_found"}} gives
 * "device_not_found", while null, a plain string or a numeric code gives undefined.
 */
function getMigrationErrorCode(body: unknown): string | undefined {
  const code = (body as { error?: { code?: unknown } } | null | undefined)?.error?.code;
  return typeof code === "string" ? code : undefined;
}

async function migrateCandidate({ token, tokenType }: ProviderTokenCandidate): Promise<MigrationAttempt> {
  try {
    const { data, error, response } = await migrateDeviceToken({
      client: getClient(),
      body: { device_token: token, token_type: tokenType },
    });
    // Without a response there is no status to report, so this goes to the catch below and ends as
    // an attempt with `threw`.
    if (!response) throw error;
    const { status } = response;
    if (!response.ok) {
      const attempt = { tokenType, status, errorCode: getMigrationErrorCode(error), ok: false };
      logger.info("migrate-provider candidate rejected", { attempt });
      return attempt;
    }
    // A successful status isn't enough: storing a blank token would count as a takeover and set
    // the done mark, and the next start couldn't try again.
    if (!data?.token?.trim()) {
      logger.warn("migrate-provider 200 with no token in body", { tokenType });
      return { tokenType, status, ok: false };
    }
    setBearerSessionToken(data.token);
    // A JWT cached before the takeover doesn't belong to the session just stored, so the next use
    // has to get a new one.
    clearJwtCache();
    return { tokenType, status, ok: true };
  } catch (error) {
    logger.warn("migrate-provider call threw", { error, tokenType });
    return { tokenType, ok: false, threw: true };
  }
}

/** Lets a user who updates from the former app stay signed in. Never rejects. */
export async function migrateLegacyAuthIfNeeded(): Promise<LegacyAuthMigrationResult> {
  // The done mark is checked first, which spares the reads of the former stores. A finished
  // migration therefore reports the same reason as a phone that never had a former install.
  if (history.getString(DONE_KEY) || !(await hasLegacyAuthStoreData())) {
    return skip("no_legacy_auth_data", "skipped: no legacy auth data");
  }

  let candidates: ProviderTokenCandidate[];
  try {
    candidates = await readProviderMigrationTokenCandidates();
  } catch (error) {
    logger.warn("token discovery threw", { error });
    return { result: "failed", reason: "token_discovery_threw", candidateTypes: [], attempts: [] };
  }
  if (candidates.length === 0) {
    return skip("no_provider_token_candidates", "skipped: no provider token candidates");
  }

  const attempts: MigrationAttempt[] = [];
  // A function, because the attempts are still being added: it has to read the last one at the
  // time of the return.
  const summary = () => ({
    candidateTypes: candidates.map(({ tokenType }) => tokenType),
    attempts,
    lastStatus: attempts.at(-1)?.status,
    lastErrorCode: attempts.at(-1)?.errorCode,
  });
  for (const candidate of candidates) {
    const attempt = await migrateCandidate(candidate);
    attempts.push(attempt);
    if (attempt.ok) {
      // Comes only after the token is stored. If the app is closed between the two, the mark is
      // missing and the next start may ask again, whereas the reverse order could lose the
      // session.
      endMigrationAttempts();
      return { result: "migrated", reason: "migrated", ...summary() };
    }
  }
  const result = { result: "failed", reason: "exhausted_candidates", ...summary() } as const;
  logger.info("failed", { result });
  return result;
}

function skip(reason: LegacyAuthMigrationResult["reason"], message: string): LegacyAuthMigrationResult {
  const result: LegacyAuthMigrationResult = { result: "skipped", reason, candidateTypes: [], attempts: [] };
  logger.info(message, { result });
  return result;
}

/** Looks for a former install's session before the splash goes, once in the life of the process. */
export function LegacyAuthMigrationBootstrap() {
  const client = useAuthClient();
  const { isAuthenticated, isLoading } = useSession();
  // A ref and not state, so that setting it causes no render. It keeps changes of `client` or of
  // the session from starting a second attempt while the first is running.
  const hasRun = useRef(false);

  useEffect(() => {
    if (hasRun.current || isLoading) return;
    const { markSettled } = authMigrationSettledActions;
    // Taking over a session now would sign in the user who is being signed out. Settled is still
    // marked, since whoever waits for it would otherwise wait for good.
    if (isSignOutPending()) {
      bootstrapLogger.info("skipped — interrupted sign-out resume pending");
      hasRun.current = true;
      markSettled();
      return;
    }
    // A live session needs nothing from the former install, so no request is sent and the wait
    // ends at once.
    if (isAuthenticated) {
      bootstrapLogger.debug("live session present");
      markSettled();
      return;
    }
    hasRun.current = true;
    // `finally` marks it settled after a success, a skip and a failure alike. On success
    // `markAuthed` has already run by then, so routing is up to date when the wait ends.
    void takeOverSession(client).finally(markSettled);
  }, [client, isAuthenticated, isLoading]);

  return null;
}

async function takeOverSession(client: AuthClient): Promise<void> {
  const result = await migrateLegacyAuthIfNeeded();
  bootstrapLogger.info(`attempt finished: ${result.result} (${result.reason})`, { result });
  if (result.result !== "migrated") return;

  bootstrapLogger.info("session refetch started after migration");
  // The done mark is already set here, so a failed fetch leads to no second migration. The stored
  // token isn't removed either; only the change of route is left out.
  const answer = await client.getSession().catch((error: unknown) => {
    bootstrapLogger.warn("session refetch threw after migration", { error });
    return null;
  });
  const user = answer?.data?.user;
  if (!user) {
    bootstrapLogger.warn("session refetch returned no user after migration");
    return;
  }
  // A user without the field counts as not onboarded, and `markAuthed(false)` leads to the
  // onboarding screens instead of the app.
  const onboarded = Boolean(user.onboardingCompleted);
  bootstrapLogger.info("promoted to authed", { onboarded });
  authRoutingActions.markAuthed(onboarded);
}
