/** The classes of what is for screen readers alone. They pass by what is wholly transparent. */
export const UNSEEN = "absolute size-px overflow-hidden opacity-[0.01]";
