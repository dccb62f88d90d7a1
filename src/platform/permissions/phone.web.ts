import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import {
  ALL_PERMISSIONS,
  type DeviceLocation,
  type NativePermissionStatus,
  type PermissionKind,
  type PermissionRecord,
  type PermissionsModule,
} from "./contract";
import { promptActions } from "./prompt-store";
import { readStatuses, refuse, resetStatuses, setStatus } from "./statuses";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    permissions: {
      get(): PermissionRecord;
      /** As if the user had changed it in the phone's settings. */
      set(kind: PermissionKind, status: NativePermissionStatus): void;
      /** How long the phone takes to answer for this kind. */
      delay(kind: PermissionKind, ms: number): void;
      /** Answers every prompt with "Allow" without showing it. */
      grantAtOnce(on?: boolean): void;
      /** Which kind the phone is asking for now. */
      prompted(): PermissionKind | undefined;
      answer(allow: boolean): void;
      /** Null: the phone finds no position. */
      setLocation(location: DeviceLocation | null): void;
      /** Every permission as on a new phone. */
      reset(): void;
    };
  }
}

const NEW_YORK: DeviceLocation = { latitude: 40.7536, longitude: -73.9832, countryCode: "US" };

export function createPermissions(): PermissionsModule {
  const delays = new Map<PermissionKind, number>();
  const afterDelay = (kind: PermissionKind) =>
    new Promise((resolve) => setTimeout(resolve, delays.get(kind) ?? 0));
  let grantsAtOnce = false;
  let location: DeviceLocation | null = NEW_YORK;

  if (HAS_PHONE_CONTROLS) {
    exposeControls("permissions", {
      get: readStatuses,
      set: setStatus,
      delay: (kind, ms) => void delays.set(kind, ms),
      grantAtOnce: (on = true) => {
        grantsAtOnce = on;
      },
      prompted: () => promptActions.current(),
      answer: (allow) => promptActions.answer(allow),
      setLocation: (next) => {
        location = next;
      },
      reset: resetStatuses,
    });
  }

  return {
    getLastKnownStatuses: readStatuses,
    async checkPermission(kind) {
      await afterDelay(kind);
      return readStatuses()[kind];
    },
    async requestPermission(kind) {
      await afterDelay(kind);
      if (readStatuses()[kind] !== "denied") return readStatuses()[kind];
      if (grantsAtOnce || (await promptActions.ask(kind))) setStatus(kind, "granted");
      else refuse(kind);
      return readStatuses()[kind];
    },
    async checkAllPermissions() {
      await Promise.all(ALL_PERMISSIONS.map(afterDelay));
      return readStatuses();
    },
    openSettings: async () => promptActions.openSettings(),
    getAdvertisingTrackingInfo: async () => ({
      platform: "android",
      advertisingId: "00000000-0000-4000-8000-000000000000",
      trackingStatus: "authorized",
    }),
    getCurrentLocation: async () => {
      await afterDelay("location");
      return readStatuses().location === "granted" ? location : null;
    },
  };
}
