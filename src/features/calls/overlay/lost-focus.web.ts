/** True if the element that had the focus has disappeared. */
export const isFocusLost = (): boolean => document.activeElement === document.body;
