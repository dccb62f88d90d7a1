import { Trans } from "@lingui/react/macro";
import { Stack } from "expo-router";
import { StyleSheet, View } from "react-native";
import Animated from "react-native-reanimated";
import { Spinner } from "#/src/design-system/spinner";
import { Text } from "#/src/design-system/text";
import { MavuTranscriptDetailView } from "../detail-view";
import { getHeaderTransitionStyle, HeaderGradientBackground } from "../search/header-layers";
import { MatchesBar, SearchScrollToBottomButton } from "../search/matches-bar";
import { SearchHeader } from "../search/search-header";
import { useTranscriptDetailController } from "./use-transcript-detail-controller";
import { useTranscriptDetailScreenController } from "./use-transcript-detail-screen-controller";

const TranscriptNotFound = () => (
  <View className="flex-1 items-center justify-center p-6">
    <Text variant="ppmoriTitle2Normal" className="text-center text-neutral-strongest">
      <Trans>Transcript not found</Trans>
    </Text>
  </View>
);

/** One saved transcript, with its words to read, search and share. */
export function TranscriptDetailScreen() {
  const ctrl = useTranscriptDetailController();
  const screen = useTranscriptDetailScreenController(ctrl);
  const { normalHeaderGradientHeight } = screen;
  return (
    <View className="flex-1 bg-neutral-strongest">
      <Stack.Screen options={screen.headerOptions} />
      <Animated.View
        className="absolute inset-x-0 top-0 z-10"
        style={[
          { height: normalHeaderGradientHeight, pointerEvents: "none" },
          getHeaderTransitionStyle(!ctrl.searchActive),
        ]}
      >
        <HeaderGradientBackground height={normalHeaderGradientHeight} />
      </Animated.View>
      <SearchHeader
        ctrl={ctrl}
        top={screen.searchHeaderTop}
        inputRef={screen.searchInputRef}
        visible={ctrl.searchActive}
      />
      {ctrl.isLoading ? (
        <View className="flex-1 items-center justify-center">
          <Spinner size="large" />
        </View>
      ) : ctrl.isNotFound ? (
        <TranscriptNotFound />
      ) : (
        <MavuTranscriptDetailView
          style={StyleSheet.absoluteFill}
          messages={ctrl.messages}
          searchQuery={ctrl.searchQuery}
          currentMatchMessageId={ctrl.currentMatchMessageId}
          activeMatchPulseRequestId={ctrl.activeMatchPulseRequestId}
          scrollToMatchRequestId={ctrl.scrollToMatchRequestId}
          scrollToBottomRequestId={ctrl.scrollToBottomRequestId}
          transcriptFontSize={screen.transcriptFontSize}
          additionalTopPadding={screen.additionalTopPadding}
          additionalBottomPadding={screen.additionalBottomPadding}
          onEndReached={screen.handleEndReached}
        />
      )}
      <SearchScrollToBottomButton visible={screen.scrollToBottomVisible} onPress={ctrl.scrollToBottom} />
      <MatchesBar ctrl={ctrl} />
    </View>
  );
}
