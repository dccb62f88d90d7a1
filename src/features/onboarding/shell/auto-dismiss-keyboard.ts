import { useEffect, useRef } from "react";
import { dismissKeyboard } from "#/src/platform/keyboard";
import { useMeta } from "../machine/flow";

/** Closes the keyboard when a step with a field is followed by one that doesn't need the keyboard. */
function useAutoDismissKeyboard(): void {
  const { hasInput = false, preserveKeyboardOnEntry = hasInput } = useMeta();
  const hadInput = useRef(false);
  useEffect(() => {
    if (hadInput.current && !preserveKeyboardOnEntry) dismissKeyboard();
    hadInput.current = hasInput;
  }, [hasInput, preserveKeyboardOnEntry]);
}

export function AutoDismissKeyboard() {
  useAutoDismissKeyboard();
  return null;
}
