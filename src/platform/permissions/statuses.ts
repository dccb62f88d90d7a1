import { openKeyValue } from "#/src/platform/key-value";
import type { NativePermissionStatus, PermissionKind, PermissionRecord } from "./contract";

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

const storage = openKeyValue("phone.permissions");

const read = <T extends object>(key: string): Partial<T> => JSON.parse(storage.getString(key) ?? "{}");

/** The statuses as the phone remembers them, across launches of the app. */
export const readStatuses = (): PermissionRecord => ({ ...NEW_PHONE, ...read<PermissionRecord>("statuses") });

export function setStatus(kind: PermissionKind, status: NativePermissionStatus): void {
  storage.set("statuses", JSON.stringify({ ...readStatuses(), [kind]: status }));
}

/** Android asks once more after a first "Don't allow", and never again after the second. */
export function refuse(kind: PermissionKind): void {
  const refused = read<Record<PermissionKind, true>>("refused");
  if (refused[kind]) setStatus(kind, "blocked");
  else storage.set("refused", JSON.stringify({ ...refused, [kind]: true }));
}

export const resetStatuses = () => storage.clearAll();
