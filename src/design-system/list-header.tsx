import { type ReactNode, useState } from "react";
import { View } from "react-native";
import { Alert } from "./alert";
import { DropdownMenu, type DropdownMenuItem } from "./dropdown-menu";
import { Icon, type MavuIconName } from "./icon";
import { IconButton } from "./icon-button";
import { NameText } from "./name-text";
import { Pressable } from "./pressable";
import { Text } from "./text";

/** The line above a list that fills a tab. */
export const ListHeaderBar = ({ children }: { children: ReactNode }) => (
  <View className="min-h-16 flex-row items-center gap-1 pr-3 pl-5">{children}</View>
);

export const ListTitle = ({ children }: { children: ReactNode }) => (
  <NameText
    variant="ppmoriTitleNormal"
    accessibilityRole="header"
    className="flex-1 text-secondary-strongest"
  >
    {children}
  </NameText>
);

/** In the title's place while the list is edited. */
export const SelectionCount = ({ children }: { children: ReactNode }) => (
  <NameText
    variant="ppmoriTitleHigh"
    accessibilityLiveRegion="polite"
    className="flex-1 text-neutral-strongest"
  >
    {children}
  </NameText>
);

export const ListHeaderButton = ({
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

/** A button with a menu, which closes as soon as something in it is chosen. */
export function ListHeaderMenu({
  icon,
  label = "",
  items,
}: {
  icon: MavuIconName;
  label?: string;
  items: DropdownMenuItem[];
}) {
  const [isOpen, setIsOpen] = useState(false);
  return (
    <DropdownMenu
      expanded={isOpen}
      onDismissRequest={() => setIsOpen(false)}
      items={items.map((item) => ({
        ...item,
        onPress: () => {
          setIsOpen(false);
          item.onPress();
        },
      }))}
    >
      <ListHeaderButton icon={icon} label={label} onPress={() => setIsOpen(true)} />
    </DropdownMenu>
  );
}

/** At the bar's start, its icon in line with the rows. */
export const ExitEditMode = ({ label, onPress }: { label: string; onPress: () => void }) => (
  <View className="-ml-2.5">
    <ListHeaderButton icon="x" label={label} onPress={onPress} />
  </View>
);

export const ListTextButton = ({ label, onPress }: { label: string; onPress: () => void }) => (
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

type ClearAllStrings = Record<
  "clearAllTitle" | "clearAllMessage" | "clearAllConfirm" | "clearAllCancel",
  string
>;

/** Asks before everything in the list is deleted. */
export function confirmClearAll(strings: ClearAllStrings, onConfirm: () => void): void {
  Alert.alert(strings.clearAllTitle, strings.clearAllMessage, [
    { text: strings.clearAllCancel, style: "cancel" },
    { text: strings.clearAllConfirm, style: "destructive", onPress: onConfirm },
  ]);
}
