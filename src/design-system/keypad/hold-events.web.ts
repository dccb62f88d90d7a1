/** A mouse sends no touches; a page's pressable stays pressed until the button or the finger lifts. */
export const holdEvents = (onStart: () => void, onEnd: () => void) => ({
  delayPressIn: 0,
  onPressIn: onStart,
  onPressOut: onEnd,
});
