import { type RefObject, useEffect, useState } from "react";
import { InteractionManager, type TextInput } from "react-native";
import { refocusKeyboard } from "#/src/platform/keyboard";
import { HEADER_TRANSITION_DURATION_MS } from "../search/header-layers";

const FOCUS_ATTEMPTS_MS = [120, 320, HEADER_TRANSITION_DURATION_MS + 240];

/** The header is taken away once it has faded, and is back as soon as the search ends. */
export function useAndroidTranscriptHeaderVisibility(searchActive: boolean): boolean {
  const [isFaded, setFaded] = useState(false);
  useEffect(() => {
    if (!searchActive) return;
    const timer = setTimeout(() => setFaded(true), HEADER_TRANSITION_DURATION_MS);
    return () => {
      clearTimeout(timer);
      setFaded(false);
    };
  }, [searchActive]);
  return !(searchActive && isFaded);
}

interface SearchInputFocus {
  searchActive: boolean;
  searchInputRef: RefObject<TextInput | null>;
}

/** Focuses the field as the search begins; one attempt alone can be lost to the header's transition. */
export function useTranscriptSearchInputFocus({ searchActive, searchInputRef }: SearchInputFocus): void {
  useEffect(() => {
    if (!searchActive) return;
    const frames: number[] = [];
    const focus = () => {
      searchInputRef.current?.focus();
      frames.push(
        requestAnimationFrame(() => {
          searchInputRef.current?.focus();
          refocusKeyboard();
        }),
      );
    };
    const idle = InteractionManager.runAfterInteractions(focus);
    const timers = FOCUS_ATTEMPTS_MS.map((delay) => setTimeout(focus, delay));
    return () => {
      idle.cancel();
      for (const timer of timers) clearTimeout(timer);
      for (const frame of frames) cancelAnimationFrame(frame);
    };
  }, [searchActive, searchInputRef]);
}
