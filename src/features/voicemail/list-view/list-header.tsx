import { useState } from "react";
import { View } from "react-native";
import { Chip } from "#/src/design-system/chip";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import {
  confirmClearAll,
  ExitEditMode,
  ListHeaderBar,
  ListHeaderButton,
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
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const closeAnd = (action: () => void) => () => {
    setIsMenuOpen(false);
    action();
  };
  const hasRows = rows.length > 0;
  return (
    <ListHeaderBar>
      <ListTitle>{strings.title}</ListTitle>
      <DropdownMenu
        expanded={isMenuOpen}
        onDismissRequest={() => setIsMenuOpen(false)}
        items={[
          {
            text: strings.edit,
            enabled: hasRows,
            onPress: closeAnd(() => onEditModeChange({ isEditing: true })),
          },
          { text: strings.greeting, onPress: closeAnd(() => onMenuAction()) },
          {
            text: strings.clearAllMenuLabel,
            enabled: hasRows,
            onPress: closeAnd(() => confirmClearAll(strings, onClearAll)),
          },
        ]}
      >
        <ListHeaderButton
          icon="more-vertical"
          label={strings.moreOptions}
          onPress={() => setIsMenuOpen(true)}
        />
      </DropdownMenu>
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
