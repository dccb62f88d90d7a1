/*
 * Shows settings rows in two groups: one with a link-like row, a switch and a disabled row, the
 * other a choice of one among three. The switch and the choice each have local state, so they
 * respond to touch but change no real setting; picking "Dark" here does not turn the gallery dark.
 */
import { useState } from "react";
import { View } from "react-native";
import { SettingsRow, SettingsSection } from "../settings-rows";
import { Switch } from "../switch";
import { Text } from "../text";
import { Section } from "./section";

/**
 * Each string is key, label and stored value at once, so renaming one means checking the initial
 * choice below as well.
 */
const THEMES = ["System default", "Light", "Dark"];

export default function SettingsRowsSection() {
  // Has to match an entry of THEMES exactly, or no row starts out selected. Holding a single name
  // rather than a flag per row is what keeps the choice exclusive.
  const [theme, setTheme] = useState("Light");
  const [vibrate, setVibrate] = useState(true);
  // A separator is left off the first row of a group: by hand in "Calls", and through "index > 0"
  // in "Appearance", where rows 1 and 2 get one and row 0 does not.
  return (
    <Section title="Settings rows">
      <View className="-mx-5 gap-5 bg-neutral-strongest p-4">
        <SettingsSection title="Calls" footer="Captions are written while the other side speaks.">
          <SettingsRow.Root showSeparator={false} onPress={() => {}}>
            <SettingsRow.Icon name="user" />
            <SettingsRow.Content>
              <SettingsRow.Title>Profile</SettingsRow.Title>
            </SettingsRow.Content>
            <SettingsRow.UnreadDot />
            <SettingsRow.Chevron />
          </SettingsRow.Root>
          <SettingsRow.Root hasIcon>
            <SettingsRow.Icon name="phone" />
            <SettingsRow.Content>
              <SettingsRow.Title>Vibrate when somebody calls and the phone is face down</SettingsRow.Title>
              <Text variant="caption1Normal" className="text-neutral-weak">
                Also while it is muted
              </Text>
            </SettingsRow.Content>
            <Switch value={vibrate} onValueChange={setVibrate} accessibilityLabel="Vibrate" />
          </SettingsRow.Root>
          <SettingsRow.Root hasIcon disabled onPress={() => {}}>
            <SettingsRow.Icon name="search" />
            <SettingsRow.Content>
              <SettingsRow.Title>Not available</SettingsRow.Title>
            </SettingsRow.Content>
          </SettingsRow.Root>
        </SettingsSection>
        <SettingsSection title="Appearance">
          {THEMES.map((name, index) => (
            <SettingsRow.Root
              key={name}
              showSeparator={index > 0}
              selected={name === theme}
              onPress={() => setTheme(name)}
            >
              <SettingsRow.Content>
                <SettingsRow.Title>{name}</SettingsRow.Title>
              </SettingsRow.Content>
            </SettingsRow.Root>
          ))}
        </SettingsSection>
      </View>
    </Section>
  );
}
