import { dismissKeyboard, isKeyboardVisible } from "#/src/platform/keyboard/phone";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { watchBrowserBack } from "./browser-back";
import type { OnHardwareBack } from "./contract";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    /** Escape does the same. */
    hardwareBack: { press(): void };
  }
}

const page = typeof document === "undefined" ? undefined : document;
let listeners: { call: () => boolean }[] = [];

async function goBack() {
  const { router } = await import("expo-router");
  if (router.canGoBack()) router.back();
}

function press() {
  // A modal window has the key to itself.
  if (page?.querySelector('[aria-modal="true"]')) return;
  if (isKeyboardVisible()) return dismissKeyboard();
  if (!listeners.toReversed().some(({ call }) => call())) void goBack();
}

// At load, so that it comes before the router's listener, whichever screen is the first to hold the Back button.
if (page) watchBrowserBack();

page?.addEventListener("keyup", (event) => {
  if (event.key === "Escape" && !event.defaultPrevented) press();
});

if (HAS_PHONE_CONTROLS) {
  exposeControls("hardwareBack", {
    press: () => void page?.dispatchEvent(new KeyboardEvent("keyup", { key: "Escape", bubbles: true })),
  });
}

export const onHardwareBack: OnHardwareBack = (call) => {
  const entry = { call };
  listeners = [...listeners, entry];
  return {
    remove: () => {
      listeners = listeners.filter((other) => other !== entry);
    },
  };
};

export { holdBrowserBack } from "./browser-back";
