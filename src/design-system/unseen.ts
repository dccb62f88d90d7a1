/** The classes of a text for screen readers alone, which pass by what is hidden. */
export const UNSEEN = "absolute size-px overflow-hidden opacity-[0.01]";
