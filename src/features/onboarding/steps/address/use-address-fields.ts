import { useRef, useState } from "react";
import type { TextInput } from "react-native";
import { dismissKeyboard } from "#/src/platform/keyboard";

export type Field = "street" | "streetNumber" | "apt";

/** The step's text fields, and which of them is focused. */
export function useAddressFields() {
  const street = useRef<TextInput>(null);
  const streetNumber = useRef<TextInput>(null);
  const apt = useRef<TextInput>(null);
  const fields = { street, streetNumber, apt };
  const [focusedField, setFocusedField] = useState<Field>();
  return {
    fields,
    focusedField,
    trackFocus: (field: Field) => ({
      onFocus: () => setFocusedField(field),
      onBlur: () => setFocusedField((focused) => (focused === field ? undefined : focused)),
    }),
    /** Focuses a field a moment later, since it may only appear with the current change. */
    focusNext: (field: Field) => void setTimeout(() => fields[field].current?.focus()),
    dismissInputs() {
      for (const field of Object.values(fields)) field.current?.blur();
      dismissKeyboard();
    },
  };
}
