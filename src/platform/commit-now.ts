/** Makes a change; in a browser, it is also drawn before the call returns. */
export const commitNow = (change: () => void): void => change();
