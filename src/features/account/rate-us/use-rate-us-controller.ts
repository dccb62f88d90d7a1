import { useState } from "react";
import { useAnalytics } from "#/src/analytics/provider";
import { useGoBack } from "#/src/design-system/use-go-back";

export function useRateUsController() {
  const { track } = useAnalytics();
  const onClose = useGoBack();
  const [rating, onSelectRating] = useState(0);
  const [review, onChangeReview] = useState("");
  const canSubmit = rating > 0;
  return {
    rating,
    review,
    canSubmit,
    onSelectRating,
    onChangeReview,
    onSubmit(): void {
      if (!canSubmit) return;
      void track("app_rating_submitted", { rating, review: review.trim() });
      onClose();
    },
    onClose,
  };
}
