import { type ReactNode, useState } from "react";
import { View } from "react-native";
import { Alert } from "#/src/design-system/alert";
import { DropdownMenu } from "#/src/design-system/dropdown-menu";
import { Icon, type MavuIconName } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import type { MavuRecentsListAndroidViewProps, RecentsListStrings } from "./contract";

const Bar = ({ children }: { children: ReactNode }) => (
  <View className="min-h-16 flex-row items-center gap-1 pr-3 pl-5">{children}</View>
);

const HeaderButton = ({
  icon,
  label,
  disabled,
  onPress,
}: {
  icon: MavuIconName;
  label: string;
  disabled?: boolean;
  onPress: () => void;
}) => (
  <IconButton variant="grey" disabled={disabled} accessibilityLabel={label} onPress={onPress}>
    <Icon name={icon} />
  </IconButton>
);

const TextButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <Pressable
    role="button"
    onPress={onPress}
    className="min-h-11 justify-center rounded-full px-3 active:bg-neutral-weak"
  >
    <Text variant="body2High" maxFontSize={22} className="text-brand-strong">
      {label}
    </Text>
  </Pressable>
);

function confirmDeletion(strings: RecentsListStrings, onConfirm: () => void): void {
  Alert.alert(strings.clearAllTitle, strings.clearAllMessage, [
    { text: strings.clearAllCancel, style: "cancel" },
    { text: strings.clearAllConfirm, style: "destructive", onPress: onConfirm },
  ]);
}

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
    <Bar>
      <Text
        variant="ppmoriTitle1High"
        accessibilityRole="header"
        numberOfLines={1}
        className="flex-1 text-neutral-strongest"
      >
        {strings.title}
      </Text>
      {showEditAction ? (
        <TextButton label={strings.edit} onPress={() => onEditModeChange({ isEditing: true })} />
      ) : null}
      <DropdownMenu
        expanded={isMenuOpen}
        onDismissRequest={() => setIsMenuOpen(false)}
        items={[
          { text: strings.callSettings, onPress: closeAnd(onCallSettingsPress) },
          {
            text: strings.clearAllLabel,
            enabled: showEditAction,
            onPress: closeAnd(() => confirmDeletion(strings, onClearAll)),
          },
        ]}
      >
        <HeaderButton icon="more-vertical" label={strings.moreOptions} onPress={() => setIsMenuOpen(true)} />
      </DropdownMenu>
    </Bar>
  );
}

export function EditHeader({
  strings,
  selectedIds,
  allIds,
  onEditModeChange,
  onSelectionChange,
  onDeleteSelected,
}: Pick<
  MavuRecentsListAndroidViewProps,
  "strings" | "selectedIds" | "onEditModeChange" | "onSelectionChange" | "onDeleteSelected"
> & { allIds: string[] }) {
  const isEverythingSelected = selectedIds.length > 0 && selectedIds.length === allIds.length;
  const deleteSelected = () => onDeleteSelected({ ids: selectedIds });
  return (
    <Bar>
      <View className="-ml-2.5">
        <HeaderButton
          icon="x"
          label={strings.exitEditMode}
          onPress={() => onEditModeChange({ isEditing: false })}
        />
      </View>
      <Text
        variant="ppmoriTitleHigh"
        aria-live="polite"
        numberOfLines={1}
        className="flex-1 text-neutral-strongest"
      >
        {strings.selectedCountLabel}
      </Text>
      <TextButton
        label={strings.selectAll}
        onPress={() => onSelectionChange({ ids: isEverythingSelected ? [] : allIds })}
      />
      <HeaderButton
        icon="trash"
        label={strings.deleteSelected}
        disabled={selectedIds.length === 0}
        onPress={() => (isEverythingSelected ? confirmDeletion(strings, deleteSelected) : deleteSelected())}
      />
    </Bar>
  );
}
