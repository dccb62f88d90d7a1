import { useLingui } from "@lingui/react/macro";
import Animated, { FadeIn, FadeOut } from "react-native-reanimated";
import { useGetUser } from "#/src/api/queries/user";
import { Text } from "#/src/design-system/text";
import { usePromotionsStore } from "#/src/services/contacts/promotions-store";

const ENTERING = FadeIn.duration(150);
const EXITING = FadeOut.duration(150);

/** Shown on the empty dialer until the user's first successful call. */
export function useIsFirstCallPromotionVisible(isPhoneNumberEntered: boolean): boolean {
  const isDismissed = usePromotionsStore(({ dialer }) => dialer.firstCallPromotionDismissed);
  const successfulCallsCount = useGetUser((user) => user.stats?.calls_count).data;
  return !isPhoneNumberEntered && !isDismissed && successfulCallsCount === 0;
}

export function FirstCallPromotion() {
  const { t } = useLingui();
  const prompt = t`Dial or paste a number here`;
  return (
    <Animated.View
      entering={ENTERING}
      exiting={EXITING}
      className="pointer-events-none absolute inset-0 items-center justify-center px-5"
    >
      <Text
        variant="ppmoriTitle2Normal"
        accessibilityRole="text"
        accessibilityLabel={prompt}
        accessibilityHint={t`Prompt shown before your first outgoing call`}
        className="text-center text-neutral-weak"
      >
        {prompt}
      </Text>
    </Animated.View>
  );
}
