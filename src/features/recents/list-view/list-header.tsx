import { useState } from "react";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import {
  confirmClearAll,
  ExitEditMode,
  ListHeaderBar,
  ListHeaderButton,
  ListTextButton,
  ListTitle,
  SelectionCount,
} from "#/src/design-system/list-header";
import type { MavuRecentsListAndroidViewProps } from "./contract";

export function ListHeader({
  strings,
  showEditAction,
  onEditModeChange,
  onCallSettingsPress,
  onClearAll,
}: Pick<
  MavuRecentsListAndroidViewProps,
  "strings" | "showEditAction" | "onEditModeChange" | "onCallSettingsPress" | "onClearAll"
>) {
  const [isMenuOpen, setIsMenuOpen] = useState(false);
  const closeAnd = (action: () => void) => () => {
    setIsMenuOpen(false);
    action();
  };
  return (
    <ListHeaderBar>
      <ListTitle>{strings.title}</ListTitle>
      {showEditAction ? (
        <ListTextButton label={strings.edit} onPress={() => onEditModeChange({ isEditing: true })} />
      ) : null}
      <DropdownMenu
        expanded={isMenuOpen}
        onDismissRequest={() => setIsMenuOpen(false)}
        items={[
          { text: strings.callSettings, onPress: closeAnd(onCallSettingsPress) },
          {
            text: strings.clearAllLabel,
            enabled: showEditAction,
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
  selectedIds,
  allIds,
  isFiltered,
  onEditModeChange,
  onSelectionChange,
  onDeleteSelected,
}: Pick<
  MavuRecentsListAndroidViewProps,
  "strings" | "selectedIds" | "onEditModeChange" | "onSelectionChange" | "onDeleteSelected"
> & { allIds: string[]; isFiltered: boolean }) {
  const isEverythingSelected = selectedIds.length > 0 && selectedIds.length === allIds.length;
  const deleteSelected = () => onDeleteSelected({ ids: selectedIds });
  return (
    <ListHeaderBar>
      <ExitEditMode label={strings.exitEditMode} onPress={() => onEditModeChange({ isEditing: false })} />
      <SelectionCount>{strings.selectedCountLabel}</SelectionCount>
      <ListTextButton
        label={strings.selectAll}
        onPress={() => onSelectionChange({ ids: isEverythingSelected ? [] : allIds })}
      />
      <ListHeaderButton
        icon="trash"
        label={strings.deleteSelected}
        disabled={selectedIds.length === 0}
        onPress={() =>
          isEverythingSelected && !isFiltered ? confirmClearAll(strings, deleteSelected) : deleteSelected()
        }
      />
    </ListHeaderBar>
  );
}
