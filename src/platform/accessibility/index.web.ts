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

/** An invisible live region, made before the first message: screen readers only speak what is added to one. */
const announcements = globalThis.document?.createElement("div");
if (announcements) {
  announcements.ariaLive = "polite";
  announcements.style.cssText =
    "position: fixed; top: 0; width: 1px; height: 1px; overflow: hidden; opacity: 0.01";
  document.body.append(announcements);
}
const SAID_AFTER_MS = 5000;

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
    // A browser focuses only elements with a tab index; a phone's screen reader can focus any view.
    if (view.tabIndex < 0) {
      view.tabIndex = -1;
      view.style.outline = "none";
    }
    view.focus({ preventScroll: true });
  },
  announce: (message) => {
    announced.push(message);
    const line = document.createElement("p");
    line.textContent = message;
    announcements?.append(line);
    setTimeout(() => line.remove(), SAID_AFTER_MS);
  },
};
