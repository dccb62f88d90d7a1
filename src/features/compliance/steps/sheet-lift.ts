/** On the phone the sheet stays where it is, behind the keyboard. */
export function getSheetLift(_keyboardHeight: number): number {
  "worklet";
  return 0;
}
