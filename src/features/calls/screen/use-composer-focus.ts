import { useEffect, useRef } from "react";
import type { ComposerHandle } from "./composer/composer";

interface FocusRequests {
  keyboardOpenRequestId: number;
  keyboardRestoreRequestId: number;
}

/** Opens the keyboard when the app asks for it, and again after the options if they took it away. */
export function useComposerFocus({ keyboardOpenRequestId, keyboardRestoreRequestId }: FocusRequests) {
  const composer = useRef<ComposerHandle>(null);
  const wasTyping = useRef(false);
  useEffect(() => {
    if (keyboardOpenRequestId > 0) composer.current?.focus();
  }, [keyboardOpenRequestId]);
  useEffect(() => {
    if (keyboardRestoreRequestId > 0 && wasTyping.current) composer.current?.focus();
  }, [keyboardRestoreRequestId]);
  return {
    composer,
    /** To be called before the options open. */
    rememberTyping: () => {
      wasTyping.current = composer.current?.isFocused() ?? false;
    },
  };
}
