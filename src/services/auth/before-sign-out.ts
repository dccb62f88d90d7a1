import { bounded } from "#/packages/core/with-timeout";
import { analytics } from "#/src/analytics/analytics";
import { clearJwtCache } from "#/src/api/jwt-cache";
import { persister, queryClient } from "#/src/api/query-client";
import { getLogger } from "#/src/foundation/logger";
import { clearLastTab } from "#/src/foundation/navigation-memory";
import type { SignOutOptions } from "#/src/foundation/sign-out";
import { getSignOutDisconnects, getSignOutResets } from "#/src/foundation/storage/sign-out-resets";
import { MavuAppBridge } from "#/src/platform/app-bridge";
import { getUniqueId } from "#/src/platform/device-info/facts";
import { dismissAllNotificationsAsync } from "#/src/platform/notifications";
import { MavuQuickActions } from "#/src/platform/quick-actions";
import { MavuRtc } from "#/src/platform/rtc";
import { signOutDevice } from "#/src/services/device/registration";
import { clearNotificationBadge } from "#/src/services/notifications/store";
import { endMigrationAttempts } from "./legacy-migration";
import { wipeOnboardingFlowState } from "./onboarding-gate";
import { authRoutingActions } from "./routing";
import { markSignOutPending } from "./storage";

/** Together they stay below the ten seconds for which a screen waits for a sign-out. */
const FLUSH_TIMEOUT_MS = 2_000;
const TEARDOWN_TIMEOUT_MS = 1_500;
const DEVICE_TIMEOUT_MS = 3_000;
const ANALYTICS_RESET_TIMEOUT_MS = 500;

const logger = getLogger("auth");
const teardownLogger = getLogger("call-teardown");

/** Runs a step whose failure must not keep the next ones from running, and tells whether it succeeded. */
async function guarded(
  step: () => unknown,
  failure: string,
  {
    done,
    log = logger,
    level = "error",
  }: { done?: string; log?: typeof logger; level?: "warn" | "error" } = {},
): Promise<boolean> {
  try {
    await step();
    if (done) log.debug(done);
    return true;
  } catch (error) {
    log[level](failure, { error });
    return false;
  }
}

/**
 * Everything that a sign-out does before the auth service ends the session. It rejects only when something of the
 * user is still on the phone, so that the next start tries again.
 * `hurry` fires when the next user signs in: it ends the waiting for the network, but not for steps on the phone.
 */
export async function onBeforeSignOut(options: SignOutOptions = {}, hurry?: AbortSignal): Promise<void> {
  markSignOutPending();
  await guarded(endMigrationAttempts, "former install not marked as done");
  await guarded(() => MavuRtc.setCallsEnabled(false), "disable incoming calls on sign-out failed", {
    level: "warn",
  });
  await guarded(wipeOnboardingFlowState, "onboarding flow storage clear failed");
  if (options.preserveStatus !== true) {
    await guarded(authRoutingActions.markUnauthed, "routing status change failed");
  }
  await clearSession({ skipDeviceSignOut: options.skipDeviceSignOut === true }, hurry);
}

async function clearSession(
  { skipDeviceSignOut = false }: { skipDeviceSignOut?: boolean } = {},
  hurry?: AbortSignal,
): Promise<void> {
  logger.info("starting cleanup");
  await guarded(() => bounded(() => analytics.flush(), FLUSH_TIMEOUT_MS, hurry), "analytics flush failed", {
    done: "analytics flushed",
  });
  await guarded(rtcTeardown, "rtc teardown failed");
  if (skipDeviceSignOut) {
    logger.info("device sign-out skipped");
  } else {
    // Only the waiting has a limit, the request goes on: until it arrives, this phone gets the user's notifications.
    const signedOut = await guarded(
      () => bounded(() => signOutDevice(getUniqueId()), DEVICE_TIMEOUT_MS, hurry),
      "device sign-out failed",
    );
    if (signedOut) logger.info("device signed out");
  }
  for (const disconnect of getSignOutDisconnects()) await guarded(disconnect, "disconnect failed");

  const cleared = [
    await forgetServerState(),
    ...(await resetStores()),
    await guarded(clearLastTab, "last tab clear failed"),
  ];
  await clearNotificationBadge();
  await guarded(dismissAllNotificationsAsync, "the user's notifications stay in the phone's list");
  logger.debug("stores reset");
  await guarded(() => MavuQuickActions.clearItems(), "quick actions clear failed", {
    done: "quick actions cleared",
  });
  await guarded(
    () => bounded(() => analytics.reset(), ANALYTICS_RESET_TIMEOUT_MS),
    "analytics reset failed",
    { done: "analytics reset" },
  );
  if (cleared.includes(false)) throw new Error("sign-out left data of the user on this device");
  logger.info("cleanup complete");
}

/** Removes the user's token and all answers of the backend, from memory and storage. */
export async function forgetServerState(): Promise<boolean> {
  clearJwtCache();
  logger.debug("JWT cache cleared");
  const steps = [
    await guarded(clearQueryCache, "query cache clear failed", { done: "query cache cleared" }),
    await guarded(() => persister.removeQueries(), "persisted queries removal failed", {
      done: "persisted queries removed",
    }),
  ];
  return !steps.includes(false);
}

function clearQueryCache(): void {
  queryClient.removeQueries({ predicate: ({ meta }) => !meta?.outlivesSignOut });
  queryClient.getMutationCache().clear();
}

async function resetStores(): Promise<boolean[]> {
  const results: boolean[] = [];
  for (const { name, reset } of getSignOutResets()) {
    results.push(await guarded(reset, `reset of ${name} failed`));
  }
  return results;
}

async function rtcTeardown(): Promise<void> {
  const log = teardownLogger;
  await guarded(
    () => bounded(() => MavuRtc.endAllCalls(), TEARDOWN_TIMEOUT_MS),
    "endAllCalls failed (non-fatal)",
    { done: "calls ended", log, level: "warn" },
  );
  await guarded(() => MavuRtc.setCallsEnabled(false), "setCallsEnabled failed (non-fatal)", {
    done: "incoming calls disabled",
    log,
    level: "warn",
  });
  await guarded(() => MavuAppBridge.setAuthToken(null), "setAuthToken clear failed (non-fatal)", {
    done: "native auth token cleared",
    log,
    level: "warn",
  });
}
