import { useFocusEffect } from "expo-router";
import { type RefObject, useCallback, useEffect, useRef } from "react";
import { Platform, type TextInput, type View } from "react-native";
import { accessibility } from "#/src/platform/accessibility";
import { refocusKeyboard } from "#/src/platform/keyboard";

/** Moves the screen reader to the returned view each time the screen comes into focus. */
export function useAccessibilityAutoFocus(): RefObject<View | null> {
  const view = useRef<View>(null);
  useFocusEffect(
    // The router runs the effect again for every new function.
    useCallback(() => {
      if (view.current) requestAnimationFrame(() => accessibility.setFocus(view.current));
    }, []),
  );
  return view;
}

const IDLE_TIMEOUT_MS = 300;
const RETRIES_MS = [120, 320, 520];

interface DeferredFocusOptions {
  enabled?: boolean;
  iosOnly?: boolean;
}

/** Runs when the thread is next idle, or at the next frame where nothing tells of that. */
function whenIdle(task: () => void): () => void {
  if (typeof requestIdleCallback === "function") {
    const id = requestIdleCallback(task, { timeout: IDLE_TIMEOUT_MS });
    return () => cancelIdleCallback(id);
  }
  const id = requestAnimationFrame(task);
  return () => cancelAnimationFrame(id);
}

/** Focuses a field once its screen or sheet has come up; one attempt alone can be lost to the transition. */
export function useDeferredInputFocus(
  inputRef: RefObject<TextInput | null>,
  { enabled = true, iosOnly = false }: DeferredFocusOptions = {},
): void {
  useEffect(() => {
    if (!enabled || (iosOnly && Platform.OS !== "ios")) return;
    const focus = () => {
      inputRef.current?.focus();
      refocusKeyboard();
    };
    const cancelIdle = whenIdle(focus);
    const timers = RETRIES_MS.map((delay) => setTimeout(focus, delay));
    return () => {
      cancelIdle();
      for (const timer of timers) clearTimeout(timer);
    };
  }, [enabled, inputRef, iosOnly]);
}
