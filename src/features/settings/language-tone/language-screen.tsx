import { Trans, useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { ScrollView, View } from "react-native";
import { useSetLanguage, useSettings } from "#/src/api/queries/settings";
import { SearchBar } from "#/src/design-system/search-bar";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";
import { findLanguages, toCallLanguageValue } from "#/src/features/calls";
import { useKeyboardOverTab } from "#/src/foundation/insets";
import { ChoiceRows } from "../rows";
import { LanguageInfoPopover } from "./language-info-popover";

function useLanguageController() {
  const { mutate: setLanguage } = useSetLanguage();
  const language = useSettings((settings) => settings.speech_to_text).data;
  return {
    selectedLanguage: toCallLanguageValue(language ?? ""),
    handleLanguageChange: (next: string) => setLanguage({ language: next }),
  };
}

interface LanguageSelectionProps {
  selected?: string;
  onSelect: (language: string) => void;
}

function LanguagesList({ search, selected, onSelect }: LanguageSelectionProps & { search: string }) {
  const languages = findLanguages(search);
  const keyboardHeight = useKeyboardOverTab();
  return (
    <ScrollView
      keyboardShouldPersistTaps="handled"
      className="flex-1"
      contentContainerClassName="px-4"
      contentContainerStyle={{ paddingBottom: keyboardHeight + 32 }}
      testID="languages-list"
    >
      <SettingsSection>
        {languages.length > 0 ? (
          <ChoiceRows options={languages} selected={selected} onSelect={onSelect} testIDPrefix="language" />
        ) : (
          <SettingsRow.Root showSeparator={false}>
            <Text accessibilityLiveRegion="polite" className="text-neutral-strong">
              <Trans>No Results found</Trans>
            </Text>
          </SettingsRow.Root>
        )}
      </SettingsSection>
    </ScrollView>
  );
}

function LanguageSelection(props: LanguageSelectionProps) {
  const { t } = useLingui();
  const [search, setSearch] = useState("");
  return (
    <>
      <View className="gap-4 px-4 pt-2 pb-3">
        <SearchBar
          value={search}
          onChangeText={setSearch}
          placeholder={t`Search`}
          accessibilityLabel={t`Search languages`}
          accessibilityHint={t`Type to filter the language list`}
          clearAccessibilityLabel={t`Clear search`}
          clearAccessibilityHint={t`Clears the search input`}
          cancelLabel={t`Cancel`}
          cancelAccessibilityHint={t`Dismisses the keyboard and clears the search`}
        />
        <View className="flex-row items-center gap-1 px-4">
          <Text variant="ppmoriSubheadingHigh" maxFontSize={24} className="text-neutral-stronger">
            <Trans>Select Language</Trans>
          </Text>
          <LanguageInfoPopover />
        </View>
      </View>
      {/* Each search is read from its top. */}
      <LanguagesList key={search} search={search} {...props} />
    </>
  );
}

/** One choice for the captions of calls and for the voice that speaks what is typed. */
export function LanguageScreen() {
  const { selectedLanguage, handleLanguageChange } = useLanguageController();
  return (
    <View className="flex-1 bg-neutral-strongest">
      <LanguageSelection selected={selectedLanguage} onSelect={handleLanguageChange} />
    </View>
  );
}
