import { useSyncExternalStore } from "react";
import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { createListeners } from "../subscription";
import type { Insets, PhoneWindow } from "./contract";

export type { Insets, PhoneWindow };

declare global {
  /** A font scale set before the page loads. */
  var __fontScale: number | undefined;
}

declare module "#/src/platform/phone" {
  interface PhoneControls {
    window: {
      get(): PhoneWindow;
      /** Overrides what the browser reports, until `reset`. */
      set(values: Partial<PhoneWindow>): void;
      reset(): void;
    };
  }
}

const page = typeof window === "undefined" ? undefined : window;
const query = (text: string) => page?.matchMedia?.(text);
const dark = query("(prefers-color-scheme: dark)");
const stillness = query("(prefers-reduced-motion: reduce)");

const NO_INSETS: Insets = { top: 0, right: 0, bottom: 0, left: 0 };

const read = (): PhoneWindow => ({
  width: page?.innerWidth ?? 0,
  height: page?.innerHeight ?? 0,
  fontScale: globalThis.__fontScale ?? 1,
  colorScheme: dark?.matches ? "dark" : "light",
  insets: NO_INSETS,
  statusBarHeight: undefined,
  reduceMotion: stillness?.matches ?? false,
});

let overrides: Partial<PhoneWindow> = {};
let current = read();
const listeners = createListeners();

function update() {
  current = { ...read(), ...overrides };
  // Text fields and other elements that `Text` doesn't draw inherit the scale from the page.
  page?.document.documentElement.style.setProperty("--font-scale", String(current.fontScale));
  listeners.emit();
}

update();
page?.addEventListener("resize", update);
dark?.addEventListener("change", update);
stillness?.addEventListener("change", update);

if (HAS_PHONE_CONTROLS) {
  exposeControls("window", {
    get: () => current,
    set: (values) => {
      overrides = { ...overrides, ...values };
      update();
    },
    reset: () => {
      overrides = {};
      update();
    },
  });
}

const subscribe = (listener: () => void) => listeners.add(listener).remove;

const useValue = <T>(select: (value: PhoneWindow) => T): T =>
  useSyncExternalStore(
    subscribe,
    () => select(current),
    () => select(current),
  );

export const useWindowSize = (): Pick<PhoneWindow, "width" | "height"> => ({
  width: useValue((value) => value.width),
  height: useValue((value) => value.height),
});

export const useFontScale = (): number => useValue((value) => value.fontScale);
export const useColorSchemeSetting = (): PhoneWindow["colorScheme"] => useValue((value) => value.colorScheme);
export const useInsets = (): Insets => useValue((value) => value.insets);
export const useReducedMotion = (): boolean => useValue((value) => value.reduceMotion);

export const getInitialInsets = (): Insets | undefined => current.insets;
export const getStatusBarHeight = (): number | undefined => current.statusBarHeight;
