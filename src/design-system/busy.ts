/** Marks a button as busy in a browser. A phone would keep "busy" in the button's name; there the spinner says it. */
export const busy = (_isBusy: boolean) => ({});
