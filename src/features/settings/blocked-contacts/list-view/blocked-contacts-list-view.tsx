import { View } from "react-native";
import { Avatar } from "#/src/design-system/avatar";
import { Button } from "#/src/design-system/button";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { NameText } from "#/src/design-system/name-text";
import { Pressable } from "#/src/design-system/pressable";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";
import { useLineHeights } from "#/src/design-system/use-line-heights";
import { WindowedList } from "#/src/design-system/windowed-list";
import { useFontScale, useWindowSize } from "#/src/platform/window";
import type { BlockedContactsRow, MavuBlockedContactsListViewProps } from "./contract";

const ROW_HEIGHT = 64;
const ROW_PADDING = 24;
const BUTTON_HEIGHT = 44;
const TALL_ROW_SCALE = 1.3;
const LEAST_WIDTH_FOR_BUTTON = 360;

/** With large letters, or beside a button in a narrow window, the numbers need the whole width. */
function useRowLayout(isEditing: boolean): { rowHeight: number; isTall: boolean } {
  const lineHeight = useLineHeights();
  const isNarrow = useWindowSize().width < LEAST_WIDTH_FOR_BUTTON;
  const isTall = useFontScale() > TALL_ROW_SCALE || (isNarrow && isEditing);
  const lines = lineHeight("body2Normal") + lineHeight("footnoteNormal");
  const button = isTall && isEditing ? BUTTON_HEIGHT : 0;
  return { rowHeight: Math.max(ROW_HEIGHT, Math.ceil(lines + ROW_PADDING)) + button, isTall };
}

interface RowProps
  extends Pick<MavuBlockedContactsListViewProps, "isEditing" | "strings" | "onUnblock" | "onContactPress"> {
  row: BlockedContactsRow;
  isFirst: boolean;
  isLast: boolean;
  isTall: boolean;
}

function BlockedContactRow({
  row: { phoneNumber, formattedNumber, displayName },
  isFirst,
  isLast,
  isTall,
  isEditing,
  strings,
  onUnblock,
  onContactPress,
}: RowProps) {
  const name = displayName ?? formattedNumber;
  const unblock = () => onUnblock({ phoneNumber });
  return (
    <View
      className={cn(
        "mx-4 h-full overflow-hidden bg-transparent-fills-thick",
        isTall ? "items-start" : "flex-row items-center",
        isFirst && "rounded-t-3xl",
        isLast && "rounded-b-3xl",
      )}
    >
      {isFirst ? null : <View className="absolute top-0 right-4 left-4 h-px bg-border-neutral-weaker" />}
      <Pressable
        role="button"
        accessibilityLabel={displayName ? `${displayName}, ${formattedNumber}` : formattedNumber}
        accessibilityActions={[{ name: "delete", label: strings.deleteAction }]}
        onAccessibilityAction={unblock}
        onPress={() => onContactPress({ phoneNumber })}
        className={cn(
          "min-w-0 flex-1 flex-row items-center gap-3 px-4 active:bg-neutral-weak",
          isTall ? "w-full" : "h-full",
        )}
      >
        {isTall ? null : <Avatar name={displayName ?? undefined} />}
        <View className="min-w-0 flex-1">
          <NameText maxFontSize={28} className="text-neutral-strongest">
            {name}
          </NameText>
          {displayName ? (
            <NameText variant="footnoteNormal" className="text-neutral-weak">
              {formattedNumber}
            </NameText>
          ) : null}
        </View>
        {isEditing ? null : <SettingsRow.Chevron />}
      </Pressable>
      {isEditing ? (
        <Button
          variant="naked"
          size="sm"
          accessibilityLabel={`${strings.unblock}, ${name}`}
          accessibilityHint={strings.removesFromBlockedList}
          onPress={unblock}
          className={isTall ? "mb-2 ml-1" : "mr-2"}
        >
          <Text variant="body2High" maxFontSize={22} className="text-danger-stronger">
            {strings.unblock}
          </Text>
        </Button>
      ) : null}
    </View>
  );
}

export function BlockedContactsListView({
  rows,
  strings,
  style,
  onAddNew,
  ...row
}: MavuBlockedContactsListViewProps) {
  const { rowHeight, isTall } = useRowLayout(row.isEditing);
  const [first, last] = [rows[0], rows.at(-1)];
  return (
    <View style={style}>
      <WindowedList
        testID="blocked-contacts-list"
        items={rows}
        itemHeight={rowHeight}
        keyOf={({ phoneNumber }) => phoneNumber}
        renderItem={(item) => (
          <BlockedContactRow
            {...row}
            strings={strings}
            row={item}
            isTall={isTall}
            isFirst={item === first}
            isLast={item === last}
          />
        )}
        header={
          <View className="px-4 pt-2 pb-6">
            <SettingsSection footer={rows.length === 0 ? strings.footer : undefined}>
              <SettingsRow.Root showSeparator={false} testID="blocked-contacts-add" onPress={onAddNew}>
                <MavuIcon name="plus" size={20} maxDimensions={24} className="text-icon-brand-strong" />
                <SettingsRow.Content>
                  <SettingsRow.Title className="text-brand-strong">{strings.addNew}</SettingsRow.Title>
                </SettingsRow.Content>
              </SettingsRow.Root>
            </SettingsSection>
          </View>
        }
        footer={
          rows.length === 0 ? null : (
            <Text variant="caption1Normal" maxFontSize={20} className="px-8 pt-2 pb-8 text-neutral-strong">
              {strings.footer}
            </Text>
          )
        }
      />
    </View>
  );
}
