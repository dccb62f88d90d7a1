/** Names a dialog or sheet, in browsers only: a phone's screen reader would say the name and then the same heading. */
export const windowName = (_name: string | undefined) => ({});
