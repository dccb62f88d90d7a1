import { useLingui } from "@lingui/react/macro";
import { Pressable, ScrollView, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { useAccessibilityAutoFocus } from "#/src/design-system/focus";
import { Icon } from "#/src/design-system/icon";
import { Input } from "#/src/design-system/input";
import { Text } from "#/src/design-system/text";
import { useKeyboardHeight } from "#/src/platform/keyboard";
import { useInsets } from "#/src/platform/window";
import { ratingRow, ratingStar } from "./rating-roles";
import { useRateUsController } from "./use-rate-us-controller";

const STARS = [1, 2, 3, 4, 5] as const;
const MAX_REVIEW_LENGTH = 500;
const MIN_BOTTOM_PADDING = 16;

function Stars({ rating, onSelect }: { rating: number; onSelect: (rating: number) => void }) {
  const { t } = useLingui();
  return (
    <View
      {...ratingRow(rating, STARS.length, onSelect)}
      accessibilityLabel={t`Star rating`}
      className="flex-row justify-center gap-3"
    >
      {STARS.map((star) => {
        const selected = star <= rating;
        return (
          <Pressable
            key={star}
            {...ratingStar(star, rating)}
            accessibilityLabel={t`Rate ${star} of 5`}
            accessibilityHint={t`Sets the rating`}
            hitSlop={4}
            onPress={() => onSelect(star)}
            className="size-10 items-center justify-center active:opacity-60"
          >
            <Text
              allowFontScaling={false}
              className={selected ? "text-secondary-strong" : "text-neutral-weak"}
              style={{ fontSize: 32, lineHeight: 32 }}
            >
              {selected ? "★" : "☆"}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/** Asks how the user likes the app. The answer is only sent to the analytics. */
export function RateUsScreen() {
  const { t } = useLingui();
  const ctrl = useRateUsController();
  const keyboardHeight = useKeyboardHeight();
  const { top, bottom } = useInsets();
  return (
    <View className="flex-1 justify-end" style={{ paddingTop: top, paddingBottom: keyboardHeight }}>
      <Pressable
        accessible={false}
        tabIndex={-1}
        className="absolute inset-0 bg-black/30"
        onPress={ctrl.onClose}
      />
      <View
        className="max-h-full rounded-t-[32px] bg-miscellaneous-sheet-background-base pt-2"
        style={{ paddingBottom: Math.max(keyboardHeight > 0 ? 0 : bottom, MIN_BOTTOM_PADDING) }}
      >
        <View className="flex-row justify-end px-2">
          <Pressable
            role="button"
            accessibilityLabel={t`Close rate-us`}
            accessibilityHint={t`Dismisses the rate-us sheet without submitting`}
            onPress={ctrl.onClose}
            className="size-11 items-center justify-center rounded-full active:bg-neutral-weak"
          >
            <Icon name="x" allowFontScaling={false} className="size-6" />
          </Pressable>
        </View>
        <ScrollView
          alwaysBounceVertical={false}
          keyboardShouldPersistTaps="handled"
          showsVerticalScrollIndicator={false}
          style={{ flexGrow: 0 }}
          contentContainerClassName="gap-6 px-4 pb-1"
        >
          <View className="gap-3">
            <View ref={useAccessibilityAutoFocus()} accessible role="heading">
              <Text variant="ppmoriTitle2High" className="text-center text-neutral-strongest">
                {t`Rate your experience`}
              </Text>
            </View>
            <Text variant="body2Normal" className="text-center text-neutral-stronger">
              {t`Our team reads every response. Your feedback helps us improve Mavu for everyone.`}
            </Text>
          </View>
          <Stars rating={ctrl.rating} onSelect={ctrl.onSelectRating} />
          <Input size="compact" borderTone="neutral">
            <Input.Text
              value={ctrl.review}
              onChangeText={ctrl.onChangeReview}
              placeholder={t`Leave a review`}
              accessibilityLabel={t`Review`}
              accessibilityHint={t`Optional free-text feedback up to 500 characters`}
              maxLength={MAX_REVIEW_LENGTH}
              returnKeyType="done"
              textVariant="body2"
            />
          </Input>
          <Pressable
            role="button"
            disabled={!ctrl.canSubmit}
            aria-disabled={!ctrl.canSubmit}
            accessibilityLabel={t`Submit rating`}
            accessibilityHint={t`Sends your rating and dismisses the sheet`}
            onPress={ctrl.onSubmit}
            className={cn(
              "min-h-14 items-center justify-center rounded-full px-6 py-3",
              ctrl.canSubmit
                ? "bg-secondary-strong-enabled shadow-light active:opacity-80"
                : "bg-neutral-weakest",
            )}
          >
            <Text
              variant={ctrl.canSubmit ? "ppmoriBody1High" : "ppmoriBody1Normal"}
              className={ctrl.canSubmit ? "text-onsecondary-strongest" : "text-neutral-weak"}
            >
              {t`Submit rating`}
            </Text>
          </Pressable>
        </ScrollView>
      </View>
    </View>
  );
}
