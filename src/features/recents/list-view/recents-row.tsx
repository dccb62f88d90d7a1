import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Avatar } from "#/src/design-system/avatar";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { NameText } from "#/src/design-system/name-text";
import { Pressable } from "#/src/design-system/pressable";
import { Radio } from "#/src/design-system/radio";
import { Text } from "#/src/design-system/text";
import type { Caller } from "#/src/services/contacts/use-callers";
import type { MavuRecentsListAndroidViewProps, RecentsRow } from "./contract";
import { getSubtitle, getTitle, isOutgoing } from "./row-text";

/** An arrow that points up for outgoing calls, and down for incoming ones. */
const DirectionIcon = ({ outgoing, missed }: { outgoing: boolean; missed: boolean }) => (
  <MavuIcon
    name="arrow-left"
    size={14}
    maxDimensions={22}
    className={missed ? "text-icon-danger-stronger" : "text-icon-neutral-weak"}
    style={{ transform: [{ rotate: outgoing ? "135deg" : "-45deg" }] }}
  />
);

function CallerAvatar({ row, caller }: { row: RecentsRow; caller?: Caller }) {
  const { spam, displayName, serviceProviderName, serviceProviderLogoUrl } = row;
  const color = row.serviceProviderLogoBackgroundColor;
  if (spam)
    return (
      <View className="size-10 items-center justify-center rounded-full bg-warning-weakest">
        <MavuIcon name="toast-warning" size={22} className="text-warning-stronger" />
      </View>
    );
  return (
    <Avatar
      src={serviceProviderLogoUrl ?? caller?.pictureUri}
      name={displayName ? undefined : (caller?.name ?? serviceProviderName)}
      style={color ? { backgroundColor: color } : undefined}
    />
  );
}

interface RecentsListRowProps
  extends Pick<
    MavuRecentsListAndroidViewProps,
    "isEditing" | "rowInteractionMode" | "strings" | "onRowPress" | "onTrailingActionPress"
  > {
  row: RecentsRow;
  caller?: Caller;
  tellTime: (value: string) => string;
  selected: boolean;
  /** With large letters or in a narrow window, the time has a line of its own. */
  isTall: boolean;
  onToggle: (id: string) => void;
}

export function RecentsListRow({
  row,
  caller,
  tellTime,
  isEditing,
  selected,
  isTall,
  rowInteractionMode,
  strings,
  onRowPress,
  onTrailingActionPress,
  onToggle,
}: RecentsListRowProps) {
  const { t } = useLingui();
  const { id, count, missedCall, spam } = row;
  const title = getTitle(row, caller);
  const subtitle = getSubtitle(row, caller);
  const when = tellTime(row.startTime);
  const outgoing = isOutgoing(row);
  const kind = missedCall ? t`Missed call` : outgoing ? t`Outgoing call` : t`Incoming call`;
  const calls = count > 1 ? t`${count} calls` : undefined;
  const callsOnPress = rowInteractionMode === "tap-to-call";

  const missedMark = missedCall ? (
    <Text variant="footnoteHigh" className="text-danger-stronger">
      {strings.filterMissed}
    </Text>
  ) : null;

  return (
    <View className={cn("h-full flex-row items-center pr-3", selected && "bg-beige-weak")}>
      <Pressable
        role={isEditing ? "checkbox" : "button"}
        aria-checked={isEditing ? selected : undefined}
        accessibilityLabel={[title, kind, calls, subtitle, when].filter(Boolean).join(", ")}
        accessibilityHint={isEditing ? undefined : callsOnPress ? strings.call : strings.details}
        onPress={() => (isEditing ? onToggle(id) : onRowPress({ id }))}
        className="h-full flex-1 flex-row items-center gap-3 pl-5 active:bg-beige-weak"
      >
        <CallerAvatar row={row} caller={caller} />
        <View className="flex-1 gap-0.5">
          <View className="flex-row gap-1">
            <NameText
              variant="body2High"
              className={missedCall ? "text-danger-stronger" : "text-neutral-strongest"}
            >
              {title}
            </NameText>
            {count > 1 ? (
              <Text
                className={missedCall ? "text-danger-stronger" : "text-neutral-strong"}
              >{`(${count})`}</Text>
            ) : null}
          </View>
          <View className="flex-row items-center gap-1">
            <DirectionIcon outgoing={outgoing} missed={missedCall} />
            <NameText
              variant="footnoteNormal"
              className={cn("flex-1", spam ? "text-warning-strongest" : "text-neutral-strong")}
            >
              {subtitle}
            </NameText>
          </View>
          {isTall ? (
            <NameText variant="footnoteNormal" className="text-neutral-strong">
              {`${when} `}
              {missedMark}
            </NameText>
          ) : null}
        </View>
        {isTall ? null : (
          <View className="items-end gap-0.5">
            <Text variant="footnoteNormal" className="text-neutral-strong">
              {when}
            </Text>
            {missedMark}
          </View>
        )}
      </Pressable>
      {isEditing ? (
        <View className="size-11 items-center justify-center">
          <Radio decorative selected={selected} />
        </View>
      ) : (
        <IconButton
          variant="grey"
          accessibilityLabel={`${callsOnPress ? strings.details : strings.call}, ${title}`}
          onPress={() => onTrailingActionPress({ id })}
        >
          {callsOnPress ? (
            <MavuIcon name="toast-info" size={22} className="text-icon-neutral-weak" />
          ) : (
            <MavuIcon name="phone-filled" size={22} className="text-icon-success-strong" />
          )}
        </IconButton>
      )}
    </View>
  );
}
