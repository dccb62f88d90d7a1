/*
 * Renders one call of a contact's history: its kind, when it took place, how long it lasted and
 * whether a transcript exists. The same content is wrapped in a pressable row only if there is a
 * transcript and a handler to open it; otherwise the row is a plain view.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useToday } from "#/src/foundation/times/passing-time";
import type { ContactCallHistoryCall } from "./calls";
import {
  formatCallHistoryDateLabel,
  formatCallHistoryDuration,
  formatCallHistoryTime,
  formatCallHistoryTitle,
} from "./texts";

interface ContactCallHistoryRowProps {
  call: ContactCallHistoryCall;
  /**
   * The first row has no line above it; the others are divided from the row before.
   */
  isFirst: boolean;
  /**
   * Gets the call's own id, which is its sid, not the id of the transcript. Without a handler the
   * transcript icon still shows, but has no label.
   */
  onTranscriptPress?: (callId: string) => void;
  testID?: string;
}

function RowText({ call }: { call: ContactCallHistoryCall }) {
  const { t } = useLingui();
  const day = formatCallHistoryDateLabel(call.startedAt, useToday());
  // Drops an empty part, so that no separator is left over: without a day, only the time is shown.
  const when = [day, formatCallHistoryTime(call.startedAt)].filter(Boolean).join(" · ");
  return (
    <View className="max-w-full grow gap-0.5">
      <Text variant="body2High" className="text-neutral-strongest">
        {formatCallHistoryTitle(call.direction)}
      </Text>
      <Text variant="footnoteNormal" className="text-neutral-strong">
        {when}
        {call.missed ? (
          <>
            {" · "}
            <Text variant="footnoteHigh" className="text-danger-stronger">{t`Missed`}</Text>
          </>
        ) : null}
      </Text>
    </View>
  );
}

export function ContactCallHistoryRow({
  call,
  isFirst,
  onTranscriptPress,
  testID,
}: ContactCallHistoryRowProps) {
  const { t } = useLingui();
  // A missed call shows no duration, even if one is passed in; `RowText` marks it as missed
  // instead.
  const duration = call.missed ? undefined : formatCallHistoryDuration(call.durationSeconds);
  const look = cn(
    "min-h-[62px] flex-row items-center gap-3 px-4 py-2.5",
    !isFirst && "border-t border-neutral-weaker",
  );
  // Built once for both kinds of row, so that they look the same whether or not they can be
  // pressed.
  const content = (
    <>
      {/* With large letters, the duration wraps onto a line of its own. */}
      <View className="flex-1 flex-row flex-wrap items-center gap-x-3 gap-y-0.5">
        <RowText call={call} />
        {duration ? (
          <Text variant="footnoteNormal" className="text-neutral-strong">
            {duration}
          </Text>
        ) : null}
      </View>
      {call.hasTranscript ? (
        <View
          testID={testID && `${testID}-transcript`}
          // Screen readers say this label after the texts of the row.
          role="img"
          accessibilityLabel={onTranscriptPress && t`Open transcript`}
          className="size-9 items-center justify-center rounded-full bg-brand-weakest-enabled"
        >
          <MavuIcon name="captions-bubble-outline" size={20} className="text-icon-brand-strong" />
        </View>
      ) : null}
    </>
  );
  // Keeps screen readers from announcing a button that would do nothing.
  if (!call.hasTranscript || !onTranscriptPress)
    return (
      <View testID={testID} className={look}>
        {content}
      </View>
    );
  return (
    <Pressable
      testID={testID}
      role="button"
      accessibilityHint={t`Opens the transcript for this call.`}
      onPress={() => onTranscriptPress(call.id)}
      className={cn(look, "active:bg-neutral-weak")}
    >
      {content}
    </Pressable>
  );
}
