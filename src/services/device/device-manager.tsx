/*
 * Registers this phone with the backend while a session exists and renders nothing. Signing in
 * creates a sync function, publishes it through the shared ref and runs it at once; returns to the
 * foreground and permission changes run it again. The payload is put together at the moment of
 * sending from the notification and permission stores, so a late run carries current values.
 */
import { useEffect, useEffectEvent } from "react";
import type { DeviceBody } from "#/src/api/types";
import { APP_ENV } from "#/src/foundation/environment";
import { getLogger, type Logger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import { useSession } from "#/src/services/auth/session";
import { isSignOutPending } from "#/src/services/auth/storage";
import { useNotificationStore } from "#/src/services/notifications/store";
import { ALL_PERMISSIONS, type PermissionRecord, usePermissionsStore } from "#/src/services/permissions";
import { buildDevicePayload, type DeviceTokens } from "./payload";
import { requestDeviceSync, setDeviceSyncRef, useUpsertDevice } from "./registration";
import { createDeviceSync, type DeviceSyncSource } from "./sync";

/**
 * The getters are called for each payload, so they should return current values, not a snapshot.
 */
interface DeviceSyncHookOptions {
  config: {
    getTokens(): DeviceTokens;
    getPermissions(): PermissionRecord;
    env: string;
    foregroundThrottleMs?: number;
  };
  onSyncRefReady(sync: (source: DeviceSyncSource) => void): void;
  logger: Logger;
}

/** Keeps the backend's record of this phone current for as long as someone is signed in. */
function useDeviceSync({ config, onSyncRefReady, logger }: DeviceSyncHookOptions): void {
  const { isAuthenticated } = useSession();
  const { mutateAsync } = useUpsertDevice();

  const buildPayload = useEffectEvent(() =>
    buildDevicePayload(config.getTokens(), config.getPermissions(), config.env),
  );
  const upsert = useEffectEvent(async (body: DeviceBody) => {
    // The session outlives the device's sign-out by a moment, and must not register the device again.
    if (!isSignOutPending()) await mutateAsync({ body });
  });
  // Wrapped so that a new callback from the caller doesn't restart the effect and with it the
  // sync.
  const publish = useEffectEvent(onSyncRefReady);

  // Each session starts afresh: the retries of the last user's registration hold nothing up.
  useEffect(() => {
    if (!isAuthenticated) return;
    const sync = createDeviceSync({
      buildPayload: () => buildPayload(),
      upsert: (body) => upsert(body),
      logger,
      foregroundThrottleMs: config.foregroundThrottleMs,
    });
    publish(sync);
    sync("mount");
    const subscription = appState.onChange((state) => {
      // The "mount" run doesn't start the throttle clock, so the first return to the app after
      // signing in still registers.
      if (state === "active") sync("foreground");
    });
    return () => {
      subscription.remove();
      // Leaves a function that does nothing in the ref, so requests made after sign-out don't
      // reach the ended session's sync.
      publish(() => {});
    };
  }, [isAuthenticated, logger, config.foregroundThrottleMs]);
}

const logger = getLogger("device-manager");

/**
 * Lives outside the component to keep one identity, and reads the stores at call time without
 * subscribing to them.
 */
const config = {
  getTokens: () => useNotificationStore.getState(),
  getPermissions: () => usePermissionsStore.getState().statuses,
  env: APP_ENV,
};

export function DeviceManager() {
  useDeviceSync({ config, onSyncRefReady: setDeviceSyncRef, logger });

  // The unsubscribe function is returned as the effect's cleanup, so the listener goes away with
  // the component.
  useEffect(
    () =>
      usePermissionsStore.subscribe(({ statuses }, previous) => {
        // The store also notifies for its other fields; the same statuses object means there is
        // nothing to compare.
        if (statuses === previous.statuses) return;
        // A new object with equal values yields an empty list and causes no sync.
        const changed = ALL_PERMISSIONS.filter((kind) => statuses[kind] !== previous.statuses[kind]);
        if (changed.length === 0) return;
        logger.info("permissions changed, triggering sync", { changed });
        requestDeviceSync("permissions");
      }),
    [],
  );

  return null;
}
