import { useRef, useState } from "react";
import { type BirthdayText, editBirthday, readSelection, type TextSelection } from "./birthday-edit";

/** For so long after a change the field may still report the caret of the text without its slashes. */
const SELECTION_HOLD_OFF_MS = 150;

/** The text of a field that formats itself, and its caret. */
export function useBirthdayField(initialText: string) {
  const [shown, setShown] = useState<BirthdayText>(() => ({
    text: initialText,
    selection: { start: initialText.length, end: initialText.length },
  }));
  // Two quick changes may come before the first of them is drawn.
  const latest = useRef(shown);
  const holdOffEnd = useRef(0);

  const show = (next: BirthdayText) => {
    latest.current = next;
    setShown(next);
  };

  return {
    ...shown,
    /** Answers with the text as it then shows. */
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
