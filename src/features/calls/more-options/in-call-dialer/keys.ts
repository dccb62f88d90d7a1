export interface InCallDialerKey {
  /** Null for a cell that is no key. */
  main: string | null;
  subtitle?: string;
  longPressValue?: string;
}

/** Without a star: no phone number holds one. */
export const DIALER_KEY_ROWS: readonly (readonly InCallDialerKey[])[] = [
  [{ main: "1" }, { main: "2", subtitle: "ABC" }, { main: "3", subtitle: "DEF" }],
  [
    { main: "4", subtitle: "GHI" },
    { main: "5", subtitle: "JKL" },
    { main: "6", subtitle: "MNO" },
  ],
  [
    { main: "7", subtitle: "PQRS" },
    { main: "8", subtitle: "TUV" },
    { main: "9", subtitle: "WXYZ" },
  ],
  [{ main: null }, { main: "0", subtitle: "+", longPressValue: "+" }, { main: "#" }],
];

export const getKeyAccessibilityLabel = (key: string): string => (key === "#" ? "Pound" : key);
