import { DEFAULT_COUNTRY_CODE } from "#/src/foundation/phone-numbers/countries";
import {
  clampSelection,
  displaySelectionAfterRawOffset,
  displaySelectionToRawSelection,
  formatDialedInput,
  normalizeDialedInput,
  type TextSelection,
} from "#/src/foundation/phone-numbers/dialed-number";

export interface DialerInputState {
  /** Dialable characters only. */
  rawValue: string;
  /** In the formatted text. */
  selection: TextSelection;
}

const MAX_DIALED_LENGTH = 14;

export const emptyDialerState: DialerInputState = { rawValue: "", selection: { start: 0, end: 0 } };

export const displayOf = ({ rawValue }: DialerInputState): string =>
  formatDialedInput(rawValue, DEFAULT_COUNTRY_CODE);

const rawSelectionOf = (state: DialerInputState): TextSelection =>
  displaySelectionToRawSelection(displayOf(state), state.selection);

/** An extension after a pasted number: "x212", "ext. 212", ";ext=212". Its digits would make it another number. */
const EXTENSION = /(\d\)?)[\s,;]*(?:x|ext)[^\d]*\d.*$/is;

const dialableOf = (text: string) => normalizeDialedInput(text.replace(EXTENSION, "$1"));

const withCursorAt = (rawValue: string, rawOffset: number): DialerInputState => ({
  rawValue,
  selection: displaySelectionAfterRawOffset(rawValue, rawOffset),
});

/**
 * Every edit below answers the state it was given when it changes nothing, and `undefined` when the number would
 * grow too long. A number is never cut off: that would call somebody else.
 */
export type DialerEdit = (state: DialerInputState) => DialerInputState | undefined;

/** Inserts the dialable characters of a text at the cursor or in place of the selection. */
export const insert =
  (text: string): DialerEdit =>
  (state) => {
    const characters = dialableOf(text);
    if (!characters) return state;
    const { rawValue } = state;
    const { start, end } = rawSelectionOf(state);
    const isBeforePlus = end === 0 && rawValue.startsWith("+") && !characters.startsWith("+");
    const from = isBeforePlus ? 1 : start;
    const next = rawValue.slice(0, from) + characters + rawValue.slice(Math.max(from, end));
    return next.length > MAX_DIALED_LENGTH ? undefined : withCursorAt(next, from + characters.length);
  };

/** Enters a key of the keypad. A number of the greatest length refuses it, even in place of a selection. */
export const append =
  (key: string): DialerEdit =>
  (state) =>
    state.rawValue.length < MAX_DIALED_LENGTH ? insert(key)(state) : undefined;

/** Deletes the selection or the character before the cursor, never a separator alone. */
export const deleteLast =
  ({ deleteFromEndWhenCollapsedAtStart = false } = {}): DialerEdit =>
  (state) => {
    const { rawValue } = state;
    const selection = rawSelectionOf(state);
    const isAtStart = selection.end === 0;
    const end = isAtStart && deleteFromEndWhenCollapsedAtStart ? rawValue.length : selection.end;
    const start = selection.start < selection.end ? selection.start : end - 1;
    if (start < 0) return state;
    return withCursorAt(rawValue.slice(0, start) + rawValue.slice(end), start);
  };

/** Replaces the whole number. */
export const replaceWith =
  (text: string): DialerEdit =>
  () => {
    const rawValue = dialableOf(text);
    return rawValue.length > MAX_DIALED_LENGTH ? undefined : withCursorAt(rawValue, rawValue.length);
  };

/** Takes over the field's text after the user has edited it there. */
export const changeText =
  (text: string): DialerEdit =>
  (state) => {
    const { rawValue, selection } = state;
    const next = normalizeDialedInput(text);
    const display = displayOf(state);
    const isErased = text === display.slice(0, selection.end - 1) + display.slice(selection.end);
    // Only a separator was deleted, and formatting would bring it back: the digit before it is deleted instead.
    if (next === rawValue && isErased) return deleteLast()(state);
    const replaced = replaceWith(text)(state);
    const behindCursor = rawValue.slice(rawSelectionOf(state).end);
    // The text after the cursor is still the same, so the cursor stays before it.
    return replaced && next.endsWith(behindCursor)
      ? withCursorAt(next, next.length - behindCursor.length)
      : replaced;
  };

export const select =
  (selection: TextSelection): DialerEdit =>
  (state) => {
    const next = clampSelection(selection, displayOf(state).length);
    const isSame = next.start === state.selection.start && next.end === state.selection.end;
    return isSame ? state : { ...state, selection: next };
  };
