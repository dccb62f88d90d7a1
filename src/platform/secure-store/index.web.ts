import { openKeyValue } from "#/src/platform/key-value";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import type { SecureStore } from "./contract";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    /** What a former install left behind. */
    secureStore: { set(key: string, value: string): void };
  }
}

const items = openKeyValue("phone.secure-store");

if (HAS_PHONE_CONTROLS) exposeControls("secureStore", { set: items.set });

export const secureStore: SecureStore = { getItem: async (key) => items.getString(key) ?? null };
