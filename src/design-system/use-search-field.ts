import { useRef, useState } from "react";
import type { TextInput } from "react-native";
import { holdEvents } from "./keypad/hold-events";

interface SearchFieldOptions {
  onChangeText: (text: string) => void;
  onFocusChange?: (focused: boolean) => void;
}

/** What a search field and its cancel button have to know of each other. */
export function useSearchField({ onChangeText, onFocusChange }: SearchFieldOptions) {
  const field = useRef<TextInput>(null);
  const [focused, setFocused] = useState(false);
  // The keyboard may hand in its last word while it closes, after the text was cleared.
  const ignoresChanges = useRef(false);

  const changeFocus = (next: boolean) => {
    setFocused(next);
    onFocusChange?.(next);
  };
  const cancel = () => {
    if (field.current?.isFocused()) {
      ignoresChanges.current = true;
      field.current.blur();
    }
    onChangeText("");
  };

  return {
    field,
    focused,
    fieldEvents: {
      onChangeText: (text: string) => {
        if (!ignoresChanges.current) onChangeText(text);
      },
      onFocus: () => changeFocus(true),
      onBlur: () => {
        ignoresChanges.current = false;
        changeFocus(false);
      },
    },
    cancelEvents: {
      // At the first touch: by its end the field has lost the focus, and the button may be gone.
      ...holdEvents(cancel, () => {}),
      // A screen reader presses without touching.
      onPress: cancel,
    },
  };
}
