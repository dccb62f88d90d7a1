import { openKeyValue } from "#/src/platform/key-value";
import type { NativePermissionStatus, PermissionKind, PermissionRecord, PermissionStatus } from "./contract";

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

function read<T extends object>(key: string): Partial<T> {
  try {
    return JSON.parse(storage.getString(key) ?? "{}");
  } catch {
    // Damaged: the phone is asked again.
    return {};
  }
}

const changeRefused = (changes: Partial<Record<PermissionKind, boolean>>) =>
  storage.set("refused", JSON.stringify({ ...read("refused"), ...changes }));

/** The statuses as the phone remembers them, across launches of the app. */
export const readStatuses = (): PermissionRecord => ({ ...NEW_PHONE, ...read<PermissionRecord>("statuses") });

export function setStatus(kind: PermissionKind, status: NativePermissionStatus): void {
  storage.set("statuses", JSON.stringify({ ...readStatuses(), [kind]: status }));
  if (status === "granted") changeRefused({ [kind]: false });
}

/** Android asks once more after a first "Don't allow", and never again after the second. */
export function refuse(kind: PermissionKind, willAskAgain = false): PermissionStatus {
  const isFinal = !willAskAgain && read<Record<PermissionKind, boolean>>("refused")[kind] === true;
  const status = isFinal ? "blocked" : "denied";
  changeRefused({ [kind]: true });
  setStatus(kind, status);
  return status;
}

export const resetStatuses = () => storage.clearAll();
