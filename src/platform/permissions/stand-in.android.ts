import { Linking, type Permission, PermissionsAndroid } from "react-native";
import {
  ALL_PERMISSIONS,
  type NativePermissionStatus,
  type PermissionKind,
  type PermissionRecord,
  type PermissionsModule,
} from "./contract";

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

const SYSTEM_PERMISSIONS: Partial<Record<PermissionKind, Permission>> = {
  microphone: PERMISSIONS.RECORD_AUDIO,
  contacts: PERMISSIONS.READ_CONTACTS,
  notifications: PERMISSIONS.POST_NOTIFICATIONS,
  location: PERMISSIONS.ACCESS_FINE_LOCATION,
  call_phone: PERMISSIONS.CALL_PHONE,
  phone_state: PERMISSIONS.READ_PHONE_STATE,
  bluetooth: PERMISSIONS.BLUETOOTH_CONNECT,
};

async function checkPermission(kind: PermissionKind): Promise<NativePermissionStatus> {
  const permission = SYSTEM_PERMISSIONS[kind];
  if (!permission) return "unavailable";
  return (await PermissionsAndroid.check(permission)) ? "granted" : "denied";
}

/** Android's own permissions, without what only the app's native module can tell. */
export function createPermissionsStandIn(): PermissionsModule {
  return {
    getLastKnownStatuses: () => null,
    checkPermission,
    async requestPermission(kind) {
      const permission = SYSTEM_PERMISSIONS[kind];
      if (!permission) return "unavailable";
      const result = await PermissionsAndroid.request(permission);
      if (result === RESULTS.GRANTED) return "granted";
      return result === RESULTS.NEVER_ASK_AGAIN ? "blocked" : "denied";
    },
    async checkAllPermissions() {
      const statuses = await Promise.all(
        ALL_PERMISSIONS.map(async (kind) => [kind, await checkPermission(kind)] as const),
      );
      return Object.fromEntries(statuses) as PermissionRecord;
    },
    openSettings: () => Linking.openSettings(),
    getAdvertisingTrackingInfo: async () => ({
      platform: "android",
      advertisingId: "",
      trackingStatus: "unavailable",
    }),
    getCurrentLocation: async () => null,
  };
}
