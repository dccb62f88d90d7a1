import { useRef, useState } from "react";
import { type BirthdayText, editBirthday, readSelection, type TextSelection } from "./birthday-edit";

/** For this time after a change, the caret that the field reports may still belong to the text without slashes. */
const SELECTION_HOLD_OFF_MS = 150;

/** The text and caret of a field that adds the slashes of a date by itself. */
export function useBirthdayField(initialText: string) {
  const [shown, setShown] = useState<BirthdayText>(() => ({
    text: initialText,
    selection: { start: initialText.length, end: initialText.length },
  }));
  // Also in a ref, since a second change may come before the first one is rendered.
  const latest = useRef(shown);
  const holdOffEnd = useRef(0);

  const show = (next: BirthdayText) => {
    latest.current = next;
    setShown(next);
  };

  return {
    ...shown,
    /** Returns the text with its slashes. */
    edit: (typed: string): string => {
      const next = editBirthday(latest.current, typed);
      holdOffEnd.current = Date.now() + SELECTION_HOLD_OFF_MS;
      show(next);
      return next.text;
    },
    select: (selection: TextSelection): void => {
      if (Date.now() < holdOffEnd.current) return;
      const { text } = latest.current;
      show({ text, selection: readSelection(text, selection) });
    },
  };
}
