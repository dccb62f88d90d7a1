import { Trans } from "@lingui/react/macro";
import { FlashList, type ListRenderItemInfo } from "@shopify/flash-list";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { LinearGradient } from "#/src/design-system/linear-gradient";
import { Text, useCappedTextStyle } from "#/src/design-system/text";
import { formatDuration } from "#/src/foundation/times/format-duration";
import type { TranscriptMessage } from "../../engine/types";
import { useCallDisplaySettingsStore } from "../../preferences";
import { useCallEndedContext } from "../call-ended-context";
import { TranscriptItem, type TranscriptItemOptions } from "./transcript-item";

const TITLE_SIZES = { fontSize: 16, lineHeight: 20, maxFontSize: 20 };
const DURATION_SIZES = { fontSize: 13, lineHeight: 18, maxFontSize: 15 };
const CAPTION_LINE_HEIGHT = 1.25;
/** How much the fade at the card's bottom edge hides of the last words. */
const FADE_OPACITY = 0.83;

function TranscriptListHeader() {
  const { activeEntry, callTitle } = useCallEndedContext();
  const duration = formatDuration(activeEntry.elapsed);
  return (
    <View className="gap-1 pb-2">
      <Text
        variant="body2High"
        allowFontScaling={false}
        className="text-neutral-strongest"
        style={useCappedTextStyle(TITLE_SIZES)}
      >
        {callTitle}
      </Text>
      <Text
        variant="footnoteNormal"
        allowFontScaling={false}
        className="text-neutral-strong"
        style={useCappedTextStyle(DURATION_SIZES)}
      >
        <Trans>Call duration {duration}</Trans>
      </Text>
    </View>
  );
}

const BubbleSeparator = () => <View className="h-2" />;

const renderItem = ({ item, extraData }: ListRenderItemInfo<TranscriptMessage>) => (
  <TranscriptItem item={item} {...(extraData as TranscriptItemOptions)} />
);

/** The call's transcript, in the size that the user reads captions in. */
export function CallEndedBody() {
  const { activeEntry, fadeRgb, localUserId, messages, showSpeakerTitles } = useCallEndedContext();
  const fontSize = useCallDisplaySettingsStore((settings) => settings.fontSize);
  const options: TranscriptItemOptions = {
    localUserId,
    participants: activeEntry.participants,
    showSpeakerTitles,
    bubbleAllowFontScaling: false,
    bubbleTextStyle: { fontSize, lineHeight: fontSize * CAPTION_LINE_HEIGHT, includeFontPadding: false },
  };
  return (
    <View
      className={cn(
        "w-full flex-1 overflow-hidden rounded-3xl bg-neutral-weak",
        // Without words, it leaves its room to the cards above.
        messages.length > 0 && "min-h-48",
      )}
    >
      <View className="flex-row items-center gap-1 px-4 pt-4 pb-2">
        <MavuIcon
          name="captions-bubble-outline"
          size={18}
          allowFontScaling={false}
          className="text-icon-brand-strong"
        />
        <Text
          role="heading"
          variant="ppmoriBody2High"
          allowFontScaling={false}
          className="text-brand-strong"
          style={{ fontSize: 16, lineHeight: 24, includeFontPadding: false }}
        >
          <Trans>Call transcript</Trans>
        </Text>
      </View>
      <FlashList
        // Can take the focus, as nothing in it does: the arrow keys then scroll a long transcript.
        tabIndex={0}
        data={messages}
        keyExtractor={({ segmentId }) => segmentId}
        renderItem={renderItem}
        extraData={options}
        ItemSeparatorComponent={BubbleSeparator}
        ListHeaderComponent={TranscriptListHeader}
        contentContainerStyle={{ paddingHorizontal: 16, paddingBottom: 64 }}
      />
      <LinearGradient
        colors={[`rgba(${fadeRgb}, 0)`, `rgba(${fadeRgb}, ${FADE_OPACITY})`]}
        style={{ position: "absolute", left: 0, right: 0, bottom: 0, height: 48, pointerEvents: "none" }}
      />
    </View>
  );
}
