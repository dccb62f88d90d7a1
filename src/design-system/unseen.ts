/** For text that only screen readers are to find. Not fully transparent: they skip such text. */
export const UNSEEN = "absolute size-px overflow-hidden opacity-[0.01]";
