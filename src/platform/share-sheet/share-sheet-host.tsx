/** A phone shows its own share sheet. */
export const ShareSheetHost = () => null;
