/** For a toast that must not cover the bar with its raised button. */
export const ABOVE_THE_BAR = "mb-[92px] max-w-[320px]";
