/** Nothing to do on phones; the browser's version says why it is needed there. */
export {};
