// Stub: replaced by its owner.
import { openKeyValue } from "#/src/platform/key-value";

const storage = openKeyValue("mavu.navigation");

export function clearLastTab(): void {
  storage.remove("last-active-tab");
  storage.remove("last-contacts-segment");
}
