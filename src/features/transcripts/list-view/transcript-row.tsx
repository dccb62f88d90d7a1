import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { NameText } from "#/src/design-system/name-text";
import { Pressable } from "#/src/design-system/pressable";
import { Radio } from "#/src/design-system/radio";
import { Text } from "#/src/design-system/text";
import type { MavuTranscriptsListViewProps, TranscriptsListRow } from "./contract";
import {
  ROW_CHEVRON_SIZE,
  ROW_DATE_MAX_FONT_SIZE,
  ROW_SELECTION_CONTROL_SIZE,
  ROW_TITLE_MAX_FONT_SIZE,
} from "./row-layout";

interface TranscriptRowProps
  extends Pick<MavuTranscriptsListViewProps, "isEditing" | "strings" | "onRowPress" | "onDelete"> {
  row: TranscriptsListRow;
  selected: boolean;
  titleLines: number;
  dateLines: number;
  hasDivider: boolean;
  onLongPress: () => void;
}

export function TranscriptRow({
  row: { id, title, subtext },
  isEditing,
  selected,
  titleLines,
  dateLines,
  hasDivider,
  strings,
  onRowPress,
  onDelete,
  onLongPress,
}: TranscriptRowProps) {
  const press = () => onRowPress({ id });
  return (
    <>
      {hasDivider ? <View className="mx-4 h-px bg-border-neutral-weaker" /> : null}
      <Pressable
        role={isEditing ? "checkbox" : "button"}
        aria-checked={isEditing ? selected : undefined}
        accessibilityLabel={[title, subtext, selected && strings.selected].filter(Boolean).join(", ")}
        accessibilityHint={isEditing ? undefined : strings.open}
        accessibilityActions={isEditing ? undefined : [{ name: "delete", label: strings.deleteAction }]}
        onAccessibilityAction={({ nativeEvent }) => {
          if (nativeEvent.actionName === "delete") onDelete({ ids: [id] });
        }}
        onPress={press}
        // Never undefined: the end of the hold that began the selection would count as a press, and undo it.
        onLongPress={isEditing ? press : onLongPress}
        className={cn(
          "flex-1 flex-row items-center gap-2 px-4 active:bg-neutral-weak",
          selected && "bg-neutral-weak",
        )}
      >
        {isEditing ? <Radio decorative selected={selected} size={ROW_SELECTION_CONTROL_SIZE} /> : null}
        <View className="min-w-0 flex-1 gap-0.5">
          <NameText
            numberOfLines={titleLines}
            maxFontSize={ROW_TITLE_MAX_FONT_SIZE}
            className="text-neutral-strongest"
          >
            {title}
          </NameText>
          <Text
            variant="footnoteNormal"
            numberOfLines={dateLines}
            maxFontSize={ROW_DATE_MAX_FONT_SIZE}
            className="text-neutral-strong"
          >
            {subtext}
          </Text>
        </View>
        {isEditing ? null : (
          <MavuIcon name="chevron-right" size={ROW_CHEVRON_SIZE} className="text-icon-neutral-weak" />
        )}
      </Pressable>
    </>
  );
}
