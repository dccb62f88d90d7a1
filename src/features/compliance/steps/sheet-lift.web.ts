/** In a browser the sheet stands on the keyboard. */
export function getSheetLift(keyboardHeight: number): number {
  "worklet";
  return keyboardHeight;
}
