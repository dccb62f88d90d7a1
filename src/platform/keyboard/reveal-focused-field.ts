import type { ScrollView } from "react-native";

/** For a scroll view that shrinks while the keyboard comes. Phones do it by themselves. */
export const revealFocusedField = (_area: ScrollView | null): void => {};
