/** Nothing to do on a phone, which itself moves a screen reader to each screen that opens. */
export const useArrivalFocus = () => undefined;
