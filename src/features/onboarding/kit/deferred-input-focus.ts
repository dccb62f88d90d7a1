/*
 * Focuses a step's input once the change of screens is over, and again when the app returns to the
 * foreground without it. Whether to do so comes from the transition snapshot or the presence of a
 * hardware keyboard. A timer and the app state listener share one pending animation frame, and the
 * effect's cleanup cancels all three.
 */
import { type RefObject, useEffect } from "react";
import { getLogger } from "#/src/foundation/logger";
import { appState } from "#/src/platform/app-state";
import { hasHardwareKeyboard } from "#/src/platform/keyboard";
import { useOnboardingTransitionSnapshot } from "./transition";

export const ONBOARDING_STACK_ANIMATION_DURATION_MS = 250;
export const ONBOARDING_BRIDGE_FOCUS_FALLBACK_MS = 180;
/** Long enough for the change of screens to end. */
export const ONBOARDING_INPUT_FOCUS_DELAY_MS = 290;

interface FocusableField {
  focus(): void;
  isFocused?(): boolean;
}

const logger = getLogger("onboarding-input-focus");

/** Focuses the field if the previous step has left the keyboard open, or if the user has a hardware keyboard. */
export function useOnboardingDeferredInputFocus(
  inputRef: RefObject<FocusableField | null>,
  enabled = true,
): void {
  const { preservesKeyboard } = useOnboardingTransitionSnapshot();
  // If this turns false while the focus is still pending, the effect's cleanup cancels it.
  const wanted = enabled && (preservesKeyboard || hasHardwareKeyboard());

  useEffect(() => {
    if (!wanted) return;
    let frame = 0;
    // At most one frame is pending: a later request replaces the earlier one, so the cleanup has a
    // single handle to cancel.
    const inNextFrame = (task: () => void) => {
      cancelAnimationFrame(frame);
      frame = requestAnimationFrame(task);
    };
    const timer = setTimeout(
      () => inNextFrame(() => inputRef.current?.focus()),
      ONBOARDING_INPUT_FOCUS_DELAY_MS,
    );
    const subscription = appState.onChange((state) => {
      if (state !== "active") return;
      inNextFrame(() => {
        // Read inside the frame, because the field may have been unmounted since the app came
        // back.
        const field = inputRef.current;
        // A field without `isFocused` can't tell, so it is focused on each return.
        if (!field || field.isFocused?.()) return;
        logger.info("re-asserting deferred onboarding input focus", { reason: "foreground" });
        field.focus();
      });
    });
    return () => {
      clearTimeout(timer);
      cancelAnimationFrame(frame);
      subscription.remove();
    };
  }, [inputRef, wanted]);
}
