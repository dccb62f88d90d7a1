import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Avatar } from "#/src/design-system/avatar";
import { cn } from "#/src/design-system/cn";
import { NameText } from "#/src/design-system/name-text";
import { Pressable } from "#/src/design-system/pressable";
import { Radio } from "#/src/design-system/radio";
import { Text } from "#/src/design-system/text";
import { displayPhoneNumber } from "#/src/foundation/phone-numbers/phone-number";
import { formatDuration } from "#/src/foundation/times/format-duration";
import type { Caller } from "#/src/services/contacts/use-callers";
import type { VoicemailListRow, VoicemailListStrings } from "./contract";

interface VoicemailRowProps {
  row: VoicemailListRow;
  caller?: Caller;
  tellTime: (value: string) => string;
  isEditing: boolean;
  selected: boolean;
  /** With large letters, time and length have a line of their own. */
  isTall: boolean;
  strings: VoicemailListStrings;
  onPress: () => void;
}

function getTranscript(row: VoicemailListRow, strings: VoicemailListStrings): string {
  if (row.transcriptionText) return row.transcriptionText;
  return row.transcriptionCompleted ? strings.noAvailableTranscript : strings.transcriptionPlaceholder;
}

export function VoicemailRow({
  row,
  caller,
  tellTime,
  isEditing,
  selected,
  isTall,
  strings,
  onPress,
}: VoicemailRowProps) {
  const { t } = useLingui();
  const { isRead } = row;
  const name = caller?.name ?? displayPhoneNumber(row.phoneNumber);
  const when = tellTime(row.createdAt);
  const length = formatDuration(row.duration);
  const transcript = getTranscript(row, strings);

  const detail = (text: string) => (
    <Text variant="footnoteNormal" numberOfLines={1} className="shrink-0 text-neutral-strong">
      {text}
    </Text>
  );

  return (
    <Pressable
      role={isEditing ? "checkbox" : "button"}
      aria-checked={isEditing ? selected : undefined}
      accessibilityLabel={[isRead ? undefined : t`Unread`, name, when, length, transcript]
        .filter(Boolean)
        .join(", ")}
      onPress={onPress}
      className={cn(
        "h-full flex-row items-center gap-3 pr-5 pl-5 active:bg-beige-weak",
        selected && "bg-beige-weak",
      )}
    >
      {isRead ? null : <View className="absolute left-1.5 size-2 rounded-full bg-brand-stronger-enabled" />}
      <Avatar src={caller?.pictureUri} name={caller?.name} />
      <View className="flex-1 gap-0.5">
        <View className="flex-row items-center gap-3">
          <NameText variant={isRead ? "body2Normal" : "body2High"} className="flex-1 text-neutral-strongest">
            {name}
          </NameText>
          {isTall ? null : detail(when)}
        </View>
        <View className="flex-row gap-3">
          <Text variant="footnoteNormal" numberOfLines={2} className="flex-1 text-neutral-strong">
            {transcript}
          </Text>
          {isTall ? null : detail(length)}
        </View>
        {isTall ? (
          <View className="flex-row gap-3">
            {detail(when)}
            {detail(length)}
          </View>
        ) : null}
      </View>
      {isEditing ? <Radio decorative selected={selected} /> : null}
    </Pressable>
  );
}
