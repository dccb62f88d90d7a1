/*
 * Keeps track of which address input holds the focus and moves it on timers. The bookkeeping lives
 * in refs, so changing it causes no render, and a timer reads the values current when it fires,
 * not when it was set. The screen has to report events through focused and blurred, as suspend can
 * only remember a field that was recorded. Once close has run, the delayed callbacks find
 * closingStarted set and focus nothing.
 */
import { useEffect, useRef } from "react";
import type { TextInput } from "react-native";
import { dismissKeyboard } from "#/src/platform/keyboard";

const AUTOFOCUS_DELAY_MS = 250;
const RESTORE_FOCUS_DELAY_MS = 250;

type AddressField = "street" | "streetNumber" | "apt";
type Timer = ReturnType<typeof setTimeout>;

/** Moves the focus between the editor's fields: the first one gets it by itself, none does once the editor closes. */
export function useFieldFocus(autoFocusEnabled: boolean) {
  const streetInputRef = useRef<TextInput>(null);
  const streetNumberInputRef = useRef<TextInput>(null);
  const aptInputRef = useRef<TextInput>(null);
  const inputs = { street: streetInputRef, streetNumber: streetNumberInputRef, apt: aptInputRef };

  const focusedField = useRef<AddressField>(undefined);
  const fieldToRestore = useRef<AddressField>(undefined);
  const hasInteracted = useRef(false);
  const closingStarted = useRef(false);
  const autofocusTimer = useRef<Timer>(undefined);
  const restoreTimer = useRef<Timer>(undefined);

  // Cancels a pending autofocus, and the flag keeps the effect from scheduling another if
  // autoFocusEnabled turns true later.
  const interact = () => {
    hasInteracted.current = true;
    clearTimeout(autofocusTimer.current);
  };

  useEffect(() => {
    if (!autoFocusEnabled || hasInteracted.current) return;
    autofocusTimer.current = setTimeout(() => {
      // The autofocus timer isn't cleared by close, so the check here is what stops it after
      // closing.
      if (!closingStarted.current && !focusedField.current) streetInputRef.current?.focus();
    }, AUTOFOCUS_DELAY_MS);
    return () => clearTimeout(autofocusTimer.current);
  }, [autoFocusEnabled]);
  useEffect(() => () => clearTimeout(restoreTimer.current), []);

  const dismissInputs = () => {
    for (const input of Object.values(inputs)) input.current?.blur();
    dismissKeyboard();
  };

  return {
    inputs: { streetInputRef, streetNumberInputRef, aptInputRef },
    dismissInputs,
    focused(field: AddressField) {
      interact();
      focusedField.current = field;
    },
    blurred(field: AddressField) {
      // When focus moves from street to apt and apt's focus is reported first, the late blur of
      // street must not erase apt.
      if (focusedField.current === field) focusedField.current = undefined;
    },
    /** Waits until the field is drawn, as the last change may have added it. */
    focusNext(field: AddressField) {
      interact();
      setTimeout(() => {
        if (!closingStarted.current) inputs[field].current?.focus();
      });
    },
    /** Takes the keyboard away while the user is asked something. */
    suspend() {
      interact();
      clearTimeout(restoreTimer.current);
      // Has to be read before the inputs are blurred, as a reported blur empties focusedField.
      fieldToRestore.current = focusedField.current;
      dismissInputs();
    },
    restore() {
      const field = fieldToRestore.current;
      // Emptied at once, so a second restore without a new suspend moves nothing.
      fieldToRestore.current = undefined;
      if (!field || closingStarted.current) return;
      clearTimeout(restoreTimer.current);
      restoreTimer.current = setTimeout(() => {
        if (!closingStarted.current) inputs[field].current?.focus();
      }, RESTORE_FOCUS_DELAY_MS);
    },
    close() {
      closingStarted.current = true;
      fieldToRestore.current = undefined;
      clearTimeout(restoreTimer.current);
    },
  };
}
