export interface KeypadKey {
  /** What the key enters and shows. */
  main: string;
  /** The letters under it. */
  subtitle: string;
  longPressValue?: string;
}

/** The keys of a phone. */
export const KEYPAD_ROWS: readonly (readonly KeypadKey[])[] = [
  [
    // The blank keeps the digit at the height of its neighbours'.
    { main: "1", subtitle: " " },
    { main: "2", subtitle: "ABC" },
    { main: "3", subtitle: "DEF" },
  ],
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
  [
    { main: "*", subtitle: "" },
    { main: "0", subtitle: "+", longPressValue: "+" },
    { main: "#", subtitle: "" },
  ],
];
