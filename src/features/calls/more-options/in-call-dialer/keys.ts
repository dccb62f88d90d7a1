import { KEYPAD_ROWS, type KeypadKey } from "#/src/design-system/keypad/keys";

export interface InCallDialerKey extends Pick<KeypadKey, "longPressValue"> {
  /** Null for a cell that is no key. */
  main: string | null;
  subtitle?: string;
}

/** Without a star: no phone number holds one. */
export const DIALER_KEY_ROWS: readonly (readonly InCallDialerKey[])[] = KEYPAD_ROWS.map((row) =>
  row.map(({ subtitle, ...key }) =>
    key.main === "*" ? { main: null } : { ...key, subtitle: subtitle.trim() },
  ),
);

export const getKeyAccessibilityLabel = (key: string): string => (key === "#" ? "Pound" : key);
