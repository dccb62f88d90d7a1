/** For a button at work. A phone would take "busy" for its name, and keep it: there the spinner says what goes on. */
export const busy = (_isBusy: boolean) => ({});
