/** A phone moves its reader's focus by itself. */
export const isFocusLost = (): boolean => false;
