import { getPermissionsAsync } from "expo-notifications";
import { Linking, type Permission, PermissionsAndroid, Platform } from "react-native";
import {
  ALL_PERMISSIONS,
  type NativePermissionStatus,
  type PermissionKind,
  type PermissionRecord,
  type PermissionsModule,
} from "./contract";
import { getCurrentLocation } from "./current-location";
import { readStatuses, refuse, setStatus } from "./statuses";

const { PERMISSIONS, RESULTS } = PermissionsAndroid;

interface SystemPermission {
  /** Asked for together. The app needs the first one; where only another is granted, the status is "limited". */
  names: [Permission, ...Permission[]];
  /** The first API level that asks the user; older systems allow it to every app. */
  since?: number;
}

const SYSTEM_PERMISSIONS: Partial<Record<PermissionKind, SystemPermission>> = {
  microphone: { names: [PERMISSIONS.RECORD_AUDIO] },
  contacts: { names: [PERMISSIONS.READ_CONTACTS] },
  notifications: { names: [PERMISSIONS.POST_NOTIFICATIONS], since: 33 },
  location: { names: [PERMISSIONS.ACCESS_FINE_LOCATION, PERMISSIONS.ACCESS_COARSE_LOCATION] },
  call_phone: { names: [PERMISSIONS.CALL_PHONE] },
  phone_state: { names: [PERMISSIONS.READ_PHONE_STATE] },
  bluetooth: { names: [PERMISSIONS.BLUETOOTH_CONNECT], since: 31 },
};

const isOlderThan = (since = 0) => Number(Platform.Version) < since;

/** Notifications can be switched off in the settings even where no prompt exists. */
const isAllowedByOldSystem = async (kind: PermissionKind) =>
  kind !== "notifications" || (await getPermissionsAsync()).granted;

async function read(kind: PermissionKind): Promise<NativePermissionStatus> {
  // On Android, speech recognition needs no permission but the microphone's.
  if (kind === "speech_recognition") return read("microphone");
  const permission = SYSTEM_PERMISSIONS[kind];
  if (!permission) return "unavailable";
  if (isOlderThan(permission.since)) return (await isAllowedByOldSystem(kind)) ? "granted" : "blocked";
  const [isGranted, ...isLess] = await Promise.all(
    permission.names.map((name) => PermissionsAndroid.check(name)),
  );
  if (isGranted) return "granted";
  if (isLess.includes(true)) return "limited";
  // Android says only in its answer to a prompt that it won't show another, so that answer was stored.
  return readStatuses()[kind] === "blocked" ? "blocked" : "denied";
}

async function ask(kind: PermissionKind): Promise<NativePermissionStatus> {
  if (kind === "speech_recognition") return ask("microphone");
  const permission = SYSTEM_PERMISSIONS[kind];
  if (!permission || isOlderThan(permission.since)) return read(kind);
  const answers = await PermissionsAndroid.requestMultiple(permission.names);
  if (answers[permission.names[0]] === RESULTS.GRANTED) return "granted";
  const given = Object.values(answers);
  // Android says "never ask again" also for a prompt that was closed unanswered, so the first time counts as "denied".
  const status = refuse(kind, !given.includes(RESULTS.NEVER_ASK_AGAIN));
  return status === "denied" && given.includes(RESULTS.GRANTED) ? "limited" : status;
}

/** Stores each answer, so that the next start knows it before the system has been asked. */
const remembered =
  (answer: (kind: PermissionKind) => Promise<NativePermissionStatus>) => async (kind: PermissionKind) => {
    const status = await answer(kind);
    if (readStatuses()[kind] !== status) setStatus(kind, status);
    return status;
  };

const checkPermission = remembered(read);

/** Android's own permissions, without what only the app's native module can tell. */
export function createPermissions(): PermissionsModule {
  return {
    getLastKnownStatuses: readStatuses,
    checkPermission,
    requestPermission: remembered(ask),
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
    getCurrentLocation,
  };
}
