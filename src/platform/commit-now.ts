/** Only a browser draws a change before the call returns. */
export const commitNow = (change: () => void): void => change();
