/*
 * Invites the user to make a first call, with a card of suggested contacts when there are some and
 * a test call in either case. The props meant for the card are collected in suggested and passed
 * on unchanged.
 */
import { useLingui } from "@lingui/react/macro";
import { useHeaderHeight } from "expo-router/react-navigation";
import { ScrollView, View } from "react-native";
import { Text } from "#/src/design-system/text";
import { getNativeTabsBottomInset } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";
import { CallFriendCard, type SuggestedContactsProps } from "../cards/call-friend-card";
import { PromoCtaButton } from "../cards/cta-buttons";

interface RecentsNoRecentsStateProps extends SuggestedContactsProps {
  /**
   * Counts as false when left out, so an empty list of contacts then hides the card at once.
   */
  suggestedContactsLoading?: boolean;
  onTryDemoCall: () => void;
}

/** The recents tab before the first call, when the app may read the contacts. */
export function RecentsNoRecentsState({
  suggestedContactsLoading = false,
  onTryDemoCall,
  ...suggested
}: RecentsNoRecentsStateProps) {
  const { t } = useLingui();
  const headerHeight = useHeaderHeight();
  const { bottom: liveBottomInset } = useInsets();
  // The tab bar on Android is included here, and another 24 is added below the content: an inset
  // of 80 gives 104.
  const bottomInset = getNativeTabsBottomInset({
    liveBottomInset,
    fallbackBottomInset: getInitialInsets()?.bottom,
    includeAndroidTabBar: true,
  });
  // Loading counts as having contacts, so the card can show its loading state and the text needn't
  // change when they arrive. If none arrive, the card and the "or" disappear and the shorter text
  // takes over.
  const hasContacts = suggestedContactsLoading || suggested.suggestedContacts.length > 0;
  // The content grows to the full height and is centred while it fits. With large letters or a low
  // window it scrolls instead.
  return (
    <ScrollView
      className="flex-1 bg-beige-weakest"
      contentContainerClassName="grow items-center justify-center px-5"
      contentContainerStyle={{ paddingTop: headerHeight, paddingBottom: bottomInset + 24 }}
    >
      <View className="w-full max-w-[322px] items-center gap-2">
        <View className="items-center gap-1">
          <Text
            variant="ppmoriTitle1High"
            accessibilityRole="header"
            className="text-center text-neutral-strongest"
          >
            {t`Ready when you are`}
          </Text>
          <Text variant="ppmoriBody2Normal" className="max-w-[279px] text-center text-neutral-strong">
            {hasContacts
              ? t`Call someone you know, or try a test call with us.`
              : t`Try a test call with us.`}
          </Text>
        </View>
        {hasContacts ? (
          <>
            <CallFriendCard {...suggested} variant="empty" isLoading={suggestedContactsLoading} />
            <Text variant="subheadingNormal" className="text-center text-neutral-strong">{t`or`}</Text>
          </>
        ) : null}
        <PromoCtaButton tone="secondary" label={t`Try a test call`} onPress={onTryDemoCall} />
      </View>
    </ScrollView>
  );
}
