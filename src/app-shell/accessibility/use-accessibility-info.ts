import { useEffect } from "react";
import { type AccessibilityActions, accessibilityActions } from "#/src/foundation/accessibility-store";
import { registerFeatureFlag, useFeatureFlag } from "#/src/foundation/debug";
import { getLogger, type Logger } from "#/src/foundation/logger";
import { accessibility } from "#/src/platform/accessibility";
import { appState } from "#/src/platform/app-state";

export const A11Y_FLAGS = { logging: "a11y-logging" } as const;

function registerA11yFlags(): void {
  registerFeatureFlag({
    id: A11Y_FLAGS.logging,
    label: "A11y Event Logging",
    description: "Log accessibility state changes to the app logger",
    defaultValue: false,
  });
}

registerA11yFlags();

const traced =
  (logger: Logger | undefined, enabled: boolean) =>
  <Value>(event: string, set: (value: Value) => void) =>
  (value: Value) => {
    if (enabled) logger?.info(event, { value });
    set(value);
  };

/** Keeps the given actions informed of the phone's settings for as long as the component lives. */
export function useAccessibilityInfo(actions: AccessibilityActions, logger?: Logger): void {
  const enabled = useFeatureFlag(A11Y_FLAGS.logging);
  useEffect(() => {
    const refresh = (failure: string) =>
      actions.refresh().catch((error) => {
        if (enabled) logger?.warn(failure, { error });
      });
    const handler = traced(logger, enabled);

    void refresh("initial read failed");
    const subscriptions = [
      accessibility.on("screenReaderChanged", handler("screenReaderChanged", actions.setScreenReader)),
      accessibility.on("reduceMotionChanged", handler("reduceMotionChanged", actions.setReduceMotion)),
      accessibility.on(
        "highTextContrastChanged",
        handler("highTextContrastChanged", actions.setHighTextContrast),
      ),
      // Not every setting has an event of its own.
      appState.onChange((state) => {
        if (state !== "active") return;
        if (enabled) logger?.info("foreground poll");
        void refresh("foreground poll failed");
      }),
    ];
    return () => {
      for (const subscription of subscriptions) subscription.remove();
    };
  }, [actions, logger, enabled]);
}

const a11yLogger = getLogger("a11y");

export function useA11y(): void {
  useAccessibilityInfo(accessibilityActions, a11yLogger);
}
