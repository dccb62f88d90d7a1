import {
  confirmClearAll,
  ExitEditMode,
  ListHeaderBar,
  ListHeaderButton,
  ListHeaderMenu,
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
  return (
    <ListHeaderBar>
      <ListTitle>{strings.title}</ListTitle>
      {showEditAction ? (
        <ListTextButton label={strings.edit} onPress={() => onEditModeChange({ isEditing: true })} />
      ) : null}
      <ListHeaderMenu
        icon="more-vertical"
        label={strings.moreOptions}
        items={[
          { text: strings.callSettings, onPress: onCallSettingsPress },
          {
            text: strings.clearAllLabel,
            enabled: showEditAction,
            onPress: () => confirmClearAll(strings, onClearAll),
          },
        ]}
      />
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
