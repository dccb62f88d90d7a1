import { openKeyValue } from "#/src/platform/key-value";
import { randomUUID } from "#/src/platform/random-uuid";

const KEY = "installation-id";

export function readInstallationId(): string {
  const storage = openKeyValue("mavu.device");
  const stored = storage.getString(KEY);
  if (stored) return stored;
  const id = randomUUID();
  storage.set(KEY, id);
  return id;
}
