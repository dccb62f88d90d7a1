import { openKeyValue } from "#/src/platform/key-value";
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

const NEW_PHONE: PermissionRecord = {
  microphone: "denied",
  contacts: "denied",
  notifications: "denied",
  location: "denied",
  att: "unavailable",
  call_phone: "denied",
  phone_state: "denied",
  bluetooth: "denied",
  speech_recognition: "unavailable",
};
const NEW_YORK: DeviceLocation = { latitude: 40.7536, longitude: -73.9832, countryCode: "US" };
const STATUSES_KEY = "statuses";
const REFUSED_KEY = "refused";

/** Behaves as Android does: a second "Don't allow" means that the phone never asks again. */
export function createPermissionsStandIn(): PermissionsModule {
  const storage = openKeyValue("phone.permissions");
  const read = <T>(key: string, otherwise: T): T => JSON.parse(storage.getString(key) ?? "null") ?? otherwise;
  const statuses = (): PermissionRecord => ({ ...NEW_PHONE, ...read(STATUSES_KEY, {}) });
  const set = (kind: PermissionKind, status: NativePermissionStatus) =>
    storage.set(STATUSES_KEY, JSON.stringify({ ...statuses(), [kind]: status }));

  const delays = new Map<PermissionKind, number>();
  const afterDelay = (kind: PermissionKind) =>
    new Promise((resolve) => setTimeout(resolve, delays.get(kind) ?? 0));
  let grantsAtOnce = false;
  let location: DeviceLocation | null = NEW_YORK;

  if (HAS_PHONE_CONTROLS) {
    exposeControls("permissions", {
      get: statuses,
      set,
      delay: (kind, ms) => void delays.set(kind, ms),
      grantAtOnce: (on = true) => {
        grantsAtOnce = on;
      },
      prompted: () => promptActions.current(),
      answer: (allow) => promptActions.answer(allow),
      setLocation: (next) => {
        location = next;
      },
      reset: () => storage.clearAll(),
    });
  }

  return {
    getLastKnownStatuses: statuses,
    async checkPermission(kind) {
      await afterDelay(kind);
      return statuses()[kind];
    },
    async requestPermission(kind) {
      await afterDelay(kind);
      if (statuses()[kind] !== "denied") return statuses()[kind];
      const allowed = grantsAtOnce || (await promptActions.ask(kind));
      const refused = read<PermissionKind[]>(REFUSED_KEY, []);
      if (allowed) set(kind, "granted");
      else if (refused.includes(kind)) set(kind, "blocked");
      else storage.set(REFUSED_KEY, JSON.stringify([...refused, kind]));
      return statuses()[kind];
    },
    async checkAllPermissions() {
      await Promise.all(ALL_PERMISSIONS.map(afterDelay));
      return statuses();
    },
    openSettings: async () => promptActions.openSettings(),
    getAdvertisingTrackingInfo: async () => ({
      platform: "android",
      advertisingId: "00000000-0000-4000-8000-000000000000",
      trackingStatus: "authorized",
    }),
    getCurrentLocation: async () => {
      await afterDelay("location");
      return ["granted", "limited"].includes(statuses().location) ? location : null;
    },
  };
}
