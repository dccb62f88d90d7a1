/** The name of a dialog or sheet. A phone's reader would say it as one more text, right before the heading. */
export const windowName = (_name: string | undefined) => ({});
