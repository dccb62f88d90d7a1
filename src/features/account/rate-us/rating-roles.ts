import { t } from "@lingui/core/macro";
import type { AccessibilityActionEvent, PressableProps, ViewProps } from "react-native";

/** What a screen reader takes the row of stars for: a slider, beside the five buttons. */
export const ratingRow = (rating: number, most: number, onSelect: (rating: number) => void): ViewProps => ({
  accessible: true,
  accessibilityRole: "adjustable",
  accessibilityHint: t`Swipe up or down to adjust the rating`,
  accessibilityValue: { min: 0, max: most, now: rating },
  accessibilityActions: [
    { name: "increment", label: t`Increase rating` },
    { name: "decrement", label: t`Decrease rating` },
  ],
  onAccessibilityAction({ nativeEvent: { actionName } }: AccessibilityActionEvent) {
    if (actionName === "increment") onSelect(Math.min(most, rating + 1));
    if (actionName === "decrement") onSelect(Math.max(1, rating - 1));
  },
});

export const ratingStar = (star: number, rating: number): PressableProps => ({
  role: "button",
  "aria-selected": star <= rating,
});
