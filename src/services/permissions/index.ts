/*
 * Keeps the last known status of each permission, for components and for code outside React. It
 * starts with what the native side last knew, or with everything denied. `check` and `request`
 * update one kind, `checkAll` all of them through `readAll`. Each asks the native side first and
 * writes to the store only if something has changed, so equal answers wake no subscriber.
 */
import { create } from "zustand";
import { withDevtools } from "#/src/foundation/debug";
import { getLogger } from "#/src/foundation/logger";
import {
  ALL_PERMISSIONS,
  isAllowed,
  MavuPermissions,
  type NativePermissionStatus,
  type PermissionKind,
  type PermissionRecord,
} from "#/src/platform/permissions";

export type { PermissionKind, PermissionRecord, PermissionStatus } from "#/src/platform/permissions";
export { ALL_PERMISSIONS, isAllowed };

interface PermissionsState {
  /** A new object at every change. */
  statuses: PermissionRecord;
  actions: {
    /** Reads without a prompt. */
    check(kind: PermissionKind): Promise<NativePermissionStatus>;
    request(kind: PermissionKind): Promise<NativePermissionStatus>;
    /** Callers at the same time share one reading. */
    checkAll(): Promise<PermissionRecord>;
  };
}

const logger = getLogger("permissions");

export const createPermissionRecord = (status: NativePermissionStatus): PermissionRecord =>
  Object.fromEntries(ALL_PERMISSIONS.map((kind) => [kind, status])) as PermissionRecord;

/**
 * The reading that `checkAll` has under way. It lies outside the state, so starting one notifies
 * nobody.
 */
let reading: Promise<PermissionRecord> | undefined;

export const usePermissionsStore = create<PermissionsState>()(
  withDevtools(
    (set, get) => ({
      statuses: MavuPermissions.getLastKnownStatuses() ?? createPermissionRecord("denied"),
      actions: {
        async check(permission) {
          const to = await MavuPermissions.checkPermission(permission);
          // Read after the `await`, because the status may have changed during the native call.
          const from = get().statuses[permission];
          if (from !== to) {
            logger.info("check: status changed", { permission, from, to });
            set(({ statuses }) => ({ statuses: { ...statuses, [permission]: to } }));
          }
          return to;
        },

        async request(permission) {
          logger.info("request: prompting user", { permission });
          const to = await MavuPermissions.requestPermission(permission);
          const from = get().statuses[permission];
          if (from === to) {
            logger.debug("request: status unchanged", { permission, status: to });
          } else {
            logger.info("request: status changed", { permission, from, to });
            // Starts from the current record, so that changes to other kinds in the meantime are
            // kept.
            set(({ statuses }) => ({ statuses: { ...statuses, [permission]: to } }));
          }
          return to;
        },

        checkAll() {
          if (reading) {
            logger.debug("checkAll: deduped (in-flight)");
            return reading;
          }
          // Cleared after a failure too, or later callers would get the same rejection again.
          reading = readAll().finally(() => {
            reading = undefined;
          });
          return reading;
        },
      },
    }),
    { name: "PermissionsStore" },
  ),
);

/**
 * Can be taken once, since the updates here replace only `statuses`.
 */
export const permissionsActions = usePermissionsStore.getState().actions;

async function readAll(): Promise<PermissionRecord> {
  // Shows later which kinds changed during the reading. If contacts went from denied to granted
  // meanwhile, granted stays, even if the reading says denied.
  const { statuses: before } = usePermissionsStore.getState();
  try {
    const next = await MavuPermissions.checkAllPermissions();
    const { statuses } = usePermissionsStore.getState();
    // A prompt that was answered meanwhile is newer.
    for (const kind of ALL_PERMISSIONS) if (statuses[kind] !== before[kind]) next[kind] = statuses[kind];
    // Compares with the store as it is now, so a kind taken over from it doesn't count as changed.
    // If none has changed, the store keeps its old object.
    const changed = ALL_PERMISSIONS.filter((kind) => next[kind] !== statuses[kind]);
    if (changed.length > 0) {
      const diff = Object.fromEntries(
        changed.map((kind) => [kind, { from: statuses[kind], to: next[kind] }]),
      );
      logger.info("checkAll: statuses changed", { diff });
      usePermissionsStore.setState({ statuses: next });
    }
    return next;
  } catch (error) {
    logger.warn("checkAll: native call failed", { error });
    // The statuses stay as they were, and all callers that share the reading get the error.
    throw error;
  }
}

export function usePermission(kind: PermissionKind) {
  // Selects a single kind, so changes to others don't render the component again.
  const status = usePermissionsStore((state) => state.statuses[kind]);
  return {
    status,
    isAllowed: isAllowed(status),
    isGranted: status === "granted",
    isLimited: status === "limited",
    isBlocked: status === "blocked",
    isDenied: status === "denied",
    canRequest: status === "denied",
    request: () => permissionsActions.request(kind),
    openSettings: MavuPermissions.openSettings,
  };
}
