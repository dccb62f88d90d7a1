import { View } from "react-native";
import { Chip } from "#/src/design-system/chip";
import {
  confirmClearAll,
  ExitEditMode,
  ListHeaderBar,
  ListHeaderButton,
  ListHeaderMenu,
  ListTitle,
  SelectionCount,
} from "#/src/design-system/list-header";
import { Pressable } from "#/src/design-system/pressable";
import type { MavuVoicemailListAndroidViewProps } from "./contract";

export function ListHeader({
  strings,
  rows,
  onEditModeChange,
  onMenuAction,
  onClearAll,
}: MavuVoicemailListAndroidViewProps) {
  const hasRows = rows.length > 0;
  return (
    <ListHeaderBar>
      <ListTitle>{strings.title}</ListTitle>
      <ListHeaderMenu
        icon="more-vertical"
        label={strings.moreOptions}
        items={[
          {
            text: strings.edit,
            enabled: hasRows,
            onPress: () => onEditModeChange({ isEditing: true }),
          },
          { text: strings.greeting, onPress: () => onMenuAction() },
          {
            text: strings.clearAllMenuLabel,
            enabled: hasRows,
            onPress: () => confirmClearAll(strings, onClearAll),
          },
        ]}
      />
    </ListHeaderBar>
  );
}

export function EditHeader({
  strings,
  rows,
  selectedIds: ids,
  onEditModeChange,
  onDeleteSelected,
  onReadStatusChange,
}: MavuVoicemailListAndroidViewProps) {
  const isNothingSelected = ids.length === 0;
  const count = `${ids.length} ${strings.selected}`;
  const deleteSelected = () => onDeleteSelected({ ids });
  const readStates = [
    { label: strings.markAsRead, read: true },
    { label: strings.markAsUnread, read: false },
  ];
  return (
    <>
      <ListHeaderBar>
        <ExitEditMode label={strings.clearAllCancel} onPress={() => onEditModeChange({ isEditing: false })} />
        <SelectionCount>{count}</SelectionCount>
        <ListHeaderButton
          icon="trash"
          label={strings.clearAllConfirm}
          disabled={isNothingSelected}
          onPress={() =>
            ids.length === rows.length ? confirmClearAll(strings, deleteSelected) : deleteSelected()
          }
        />
      </ListHeaderBar>
      <View className="flex-row flex-wrap gap-2 px-5 pb-2">
        {readStates.map(({ label, read }) => (
          <Chip key={label} asChild>
            <Pressable
              role="button"
              hitSlop={4}
              disabled={isNothingSelected}
              onPress={() => onReadStatusChange({ ids, read })}
              className="disabled:opacity-40"
            >
              <Chip.Label maxFontSize={22}>{label}</Chip.Label>
            </Pressable>
          </Chip>
        ))}
      </View>
    </>
  );
}
