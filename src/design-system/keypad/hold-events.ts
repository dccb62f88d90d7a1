/** When the finger comes down on a pressable and when it lifts again, wherever it has moved meanwhile. */
export const holdEvents = (onStart: () => void, onEnd: () => void) => ({
  onTouchStart: onStart,
  onTouchEnd: onEnd,
  onTouchCancel: onEnd,
});
