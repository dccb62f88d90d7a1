import type { Subscription } from "../subscription";

/** What each event reports, and what can be asked. */
export interface AccessibilitySettings {
  screenReader: boolean;
  reduceMotion: boolean;
  grayscale: boolean;
  highTextContrast: boolean;
}

export type AccessibilityEvent = "screenReaderChanged" | "reduceMotionChanged" | "highTextContrastChanged";

export interface AccessibilitySeam {
  isScreenReaderEnabled(): Promise<boolean>;
  isReduceMotionEnabled(): Promise<boolean>;
  isGrayscaleEnabled(): Promise<boolean>;
  isHighTextContrastEnabled(): Promise<boolean>;
  on(event: AccessibilityEvent, listener: (enabled: boolean) => void): Subscription;
  /** Moves the screen reader's focus to a view, given by its ref. */
  setFocus(view: unknown): void;
  announce(message: string): void;
}
