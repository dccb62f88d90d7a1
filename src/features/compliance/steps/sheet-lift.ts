const ANDROID_KEYBOARD_LIFT_COMPENSATION = 72;

/** How far the phone itself lifts a sheet that leaves it only a strip of the screen. */
export function getSheetLift(_keyboardHeight: number): number {
  "worklet";
  return ANDROID_KEYBOARD_LIFT_COMPENSATION;
}
