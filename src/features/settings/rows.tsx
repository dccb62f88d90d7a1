import type { Href } from "expo-router";
import type { ComponentProps, ReactNode } from "react";
import { View } from "react-native";
import type { MavuIconName } from "#/src/design-system/icon";
import { SettingsRow, SettingsScrollView } from "#/src/design-system/settings-rows";
import { Switch, type SwitchProps } from "#/src/design-system/switch";

export const SettingsPage = (props: ComponentProps<typeof SettingsScrollView>) => (
  <SettingsScrollView contentContainerClassName="gap-6 px-4 pt-2 pb-8" {...props} />
);

interface RowProps {
  iconName?: MavuIconName;
  title: string;
  testID: string;
  /** Off for the first row of a section. */
  showSeparator?: boolean;
  /** Stands between the title and the chevron. */
  trailing?: ReactNode;
}

type RowBodyProps = Pick<RowProps, "iconName" | "title" | "trailing"> & {
  /** Hides the title from screen readers, because the control beside it has the same label. */
  isTitleSaid?: boolean;
};

const RowBody = ({ iconName, title, trailing, isTitleSaid }: RowBodyProps) => (
  <>
    {iconName ? <SettingsRow.Icon name={iconName} /> : null}
    <SettingsRow.Content aria-hidden={isTitleSaid}>
      <SettingsRow.Title>{title}</SettingsRow.Title>
    </SettingsRow.Content>
    {trailing}
  </>
);

/** Leads to another screen. */
export const NavigationRow = ({ href, testID, showSeparator, ...body }: RowProps & { href: Href }) => (
  <SettingsRow.Link
    href={href}
    testID={testID}
    showSeparator={showSeparator}
    hasIcon={Boolean(body.iconName)}
  >
    <RowBody {...body} />
    <SettingsRow.Chevron />
  </SettingsRow.Link>
);

interface ActionRowProps extends RowProps {
  onPress: () => void;
  disabled?: boolean;
  hasChevron?: boolean;
}

export const ActionRow = ({
  onPress,
  disabled,
  hasChevron = false,
  testID,
  showSeparator,
  ...body
}: ActionRowProps) => (
  <SettingsRow.Root
    onPress={onPress}
    disabled={disabled}
    testID={testID}
    showSeparator={showSeparator}
    hasIcon={Boolean(body.iconName)}
  >
    <RowBody {...body} />
    {hasChevron ? <SettingsRow.Chevron /> : null}
  </SettingsRow.Root>
);

type SwitchRowProps = Pick<RowProps, "title" | "testID" | "showSeparator"> &
  Pick<SwitchProps, "value" | "onValueChange" | "disabled" | "accessibilityLabel" | "accessibilityHint">;

/** Only the switch takes touches. */
export const SwitchRow = ({ title, testID, showSeparator, ...control }: SwitchRowProps) => (
  <SettingsRow.Root testID={testID} showSeparator={showSeparator}>
    <RowBody
      title={title}
      isTitleSaid
      trailing={<Switch accessibilityLabel={title} testID={`${testID}-switch`} {...control} />}
    />
  </SettingsRow.Root>
);

interface ChoiceRowsProps<Value extends string> {
  options: readonly { value: Value; label: string }[];
  selected?: Value;
  disabled?: boolean;
  onSelect: (value: Value) => void;
  testIDPrefix: string;
}

/** One of several; the chosen one carries the check mark. */
export const ChoiceRows = <Value extends string>({
  options,
  selected,
  disabled,
  onSelect,
  testIDPrefix,
}: ChoiceRowsProps<Value>) => (
  <View role="radiogroup">
    {options.map(({ value, label }, index) => (
      <SettingsRow.Root
        key={value}
        selected={value === selected}
        disabled={disabled}
        showSeparator={index > 0}
        testID={`${testIDPrefix}-${value}`}
        onPress={() => onSelect(value)}
      >
        <RowBody title={label} />
      </SettingsRow.Root>
    ))}
  </View>
);
