/*
 * Shows the call history of one contact under a header that names them. The controller supplies
 * the calls and the loading state, which choose between the list, a note that there are no calls,
 * and a full-screen error with a retry. The header is drawn by the screen itself, after the
 * content, so that it lies on top.
 */
import { useLingui } from "@lingui/react/macro";
import { useHeaderHeight } from "expo-router/react-navigation";
import { ScrollView, View } from "react-native";
import { Text } from "#/src/design-system/text";
import { UnfilledList } from "#/src/design-system/unfilled-list";
import { useInsets } from "#/src/platform/window";
import { ContactCallHistory } from "./contact-call-history";
import { useCallHistoryController } from "./use-call-history-controller";

/** Room for the header's own buttons on either side. */
const HEADER_SIDE = 64;

/** Stands in the tab's transparent header. */
function CallHistoryHeader({ title }: { title: string }) {
  const { t } = useLingui();
  // The height includes the top inset. Padding by that inset centres the two lines in the part
  // below the status bar: with a height of 100 and an inset of 44, in the remaining 56.
  const height = useHeaderHeight();
  const { top } = useInsets();
  return (
    <View
      className="pointer-events-none absolute inset-x-0 top-0 items-center justify-center"
      style={{ height, paddingTop: top, paddingHorizontal: HEADER_SIDE }}
    >
      <Text
        testID="call-history.header-title"
        variant="ppmoriBody2High"
        accessibilityRole="header"
        numberOfLines={1}
        maxFontSize={18}
        className="text-neutral-strongest"
      >
        {title}
      </Text>
      <Text variant="footnoteNormal" numberOfLines={1} maxFontSize={16} className="text-neutral-strong">
        {t`Call History`}
      </Text>
    </View>
  );
}

export function CallHistoryScreen() {
  const { t } = useLingui();
  const { calls, onTranscriptPress, title, ...history } = useCallHistoryController();
  // The content scrolls beneath the transparent header, so its first row has to start below it.
  const headerHeight = useHeaderHeight();
  // Comes before the list, so a failed load isn't mistaken for an empty history. Until the first
  // load ends, the list below shows neither calls nor the empty note.
  if (history.hasFailed)
    return (
      <View className="flex-1">
        <UnfilledList
          name="call-history-unavailable"
          title={t`Couldn't load your recents`}
          text={t`Please check your connection and try again.`}
          bottomInset={0}
          action={{ label: t`Try again`, loading: history.isRetrying, onPress: history.retry }}
        />
        <CallHistoryHeader title={title} />
      </View>
    );
  return (
    <View className="flex-1 bg-beige-weakest">
      <ScrollView
        testID="call-history.scroll"
        contentContainerClassName="px-4 pb-6"
        contentContainerStyle={{ paddingTop: headerHeight + 8 }}
      >
        {calls.length > 0 ? (
          <ContactCallHistory calls={calls} onTranscriptPress={onTranscriptPress} />
        ) : history.isLoaded ? (
          <View className="items-center rounded-3xl bg-neutral-strong p-6">
            <Text className="text-center text-neutral-strong">{t`No call history`}</Text>
          </View>
        ) : null}
      </ScrollView>
      <CallHistoryHeader title={title} />
    </View>
  );
}
