/** The phone's own stack leads a screen reader into what it opens. */
export const useArrivalFocus = () => undefined;
