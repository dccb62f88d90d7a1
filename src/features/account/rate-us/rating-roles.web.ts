import type { PressableProps, ViewProps } from "react-native";

/** A page knows no swipes that change a value: here the stars are one choice of five. */
export const ratingRow = (
  _rating: number,
  _most: number,
  _onSelect: (rating: number) => void,
): ViewProps => ({
  role: "radiogroup",
});

export const ratingStar = (star: number, rating: number): PressableProps => ({
  role: "radio",
  "aria-checked": star === rating,
});
