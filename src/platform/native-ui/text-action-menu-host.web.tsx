/** A browser's menu is drawn by the page itself. */
export const TextActionMenuHost = () => null;
