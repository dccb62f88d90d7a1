import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { SettingsPage } from "../rows";
import { AppearanceOptions } from "./appearance-options";

export function AppearanceScreen() {
  const { t } = useLingui();
  const options = [
    { option: "system", label: t`System` },
    { option: "light", label: t`Light` },
    { option: "dark", label: t`Dark` },
  ] as const;
  return (
    <SettingsPage>
      <View className="gap-2">
        <AppearanceOptions>
          {options.map(({ option, label }) => (
            <AppearanceOptions.Option
              key={option}
              option={option}
              label={label}
              accessibilityHint={t`Switch to ${label} appearance`}
            />
          ))}
        </AppearanceOptions>
        <Text variant="caption1Normal" maxFontSize={20} className="px-4 text-neutral-strong">
          <Trans>
            If 'system' is selected, Mavu will automatically adjust your appearance based on your device's
            system settings.
          </Trans>
        </Text>
      </View>
    </SettingsPage>
  );
}
