import { exposeControls, HAS_PHONE_CONTROLS } from "#/src/platform/phone";
import { createListeners, type Listeners } from "../subscription";
import type { AccessibilityEvent, AccessibilitySeam, AccessibilitySettings } from "./contract";

declare module "#/src/platform/phone" {
  interface PhoneControls {
    accessibility: {
      set(changes: Partial<AccessibilitySettings>): void;
      /** What the screen reader was told to say, the latest last. */
      announced: string[];
    };
  }
}

const stillness = globalThis.matchMedia?.("(prefers-reduced-motion: reduce)");

const settings: AccessibilitySettings = {
  screenReader: false,
  reduceMotion: stillness?.matches ?? false,
  grayscale: false,
  highTextContrast: false,
};

const listeners: Record<AccessibilityEvent, Listeners<boolean>> = {
  screenReaderChanged: createListeners(),
  reduceMotionChanged: createListeners(),
  highTextContrastChanged: createListeners(),
};

function set(changes: Partial<AccessibilitySettings>) {
  const before = { ...settings };
  Object.assign(settings, changes);
  for (const name of ["screenReader", "reduceMotion", "highTextContrast"] as const) {
    if (settings[name] !== before[name]) listeners[`${name}Changed`].emit(settings[name]);
  }
}

stillness?.addEventListener("change", ({ matches }) => set({ reduceMotion: matches }));

const announced: string[] = [];
if (HAS_PHONE_CONTROLS) exposeControls("accessibility", { set, announced });

export const accessibility: AccessibilitySeam = {
  isScreenReaderEnabled: async () => settings.screenReader,
  isReduceMotionEnabled: async () => settings.reduceMotion,
  isGrayscaleEnabled: async () => settings.grayscale,
  isHighTextContrastEnabled: async () => settings.highTextContrast,
  on: (event, listener) => listeners[event].add(listener),
  setFocus: (view) => {
    if (!(view instanceof HTMLElement)) return;
    // A page focuses only what can take the keyboard's focus; the reader's focus goes anywhere.
    if (view.tabIndex < 0) {
      view.tabIndex = -1;
      view.style.outline = "none";
    }
    view.focus({ preventScroll: true });
  },
  announce: (message) => void announced.push(message),
};
