import { Trans, useLingui } from "@lingui/react/macro";
import { useState } from "react";
import { Pressable, ScrollView, View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { toggled } from "#/src/design-system/toggled";
import { type CallLanguage, findLanguages } from "../../languages";
import { RoomBelow } from "../room-below";
import { useMoreOptionsTypographyStyles } from "../text-styles";
import { CallLanguageSearchField } from "./search-field";

interface CallLanguageRowProps {
  item: CallLanguage;
  selected: boolean;
  onSelect: (value: string) => void;
  showDivider: boolean;
}

function CallLanguageRow({ item, selected, onSelect, showDivider }: CallLanguageRowProps) {
  const { t } = useLingui();
  const { label } = useMoreOptionsTypographyStyles();
  const languageLabel = item.label;
  return (
    <Pressable
      role="button"
      {...toggled(selected)}
      accessibilityLabel={languageLabel}
      accessibilityHint={t`Changes the call language to ${languageLabel}`}
      onPress={() => onSelect(item.value)}
      className={cn(
        "h-12 flex-row items-center gap-3 px-4 active:bg-neutral-weaker",
        selected && "bg-neutral-weaker",
      )}
    >
      <Text
        variant="body1Normal"
        allowFontScaling={false}
        numberOfLines={1}
        className="flex-1 text-neutral-strongest"
        style={label}
      >
        {languageLabel}
      </Text>
      {selected ? (
        <MavuIcon name="check" size={24} allowFontScaling={false} className="text-icon-brand-strong" />
      ) : null}
      {showDivider ? (
        <View className="pointer-events-none absolute right-4 bottom-0 left-4 h-px bg-border-neutral-weak" />
      ) : null}
    </Pressable>
  );
}

interface CallLanguageListProps {
  selected?: string;
  onSelect: (value: string) => void;
}

export function CallLanguageList({ selected, onSelect }: CallLanguageListProps) {
  const [search, setSearch] = useState("");
  const [isSearching, setIsSearching] = useState(false);
  const { label, language } = useMoreOptionsTypographyStyles();
  const languages = findLanguages(search);
  return (
    <View className="flex-1 gap-3">
      <CallLanguageSearchField value={search} onChangeText={setSearch} onFocusChange={setIsSearching} />
      <ScrollView
        showsVerticalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        className="min-h-0 flex-1"
        contentContainerClassName="pb-3"
      >
        {languages.length > 0 ? (
          <View className="overflow-hidden rounded-2xl bg-neutral-weak">
            {languages.map((item, index) => (
              <CallLanguageRow
                key={item.value}
                item={item}
                selected={item.value === selected}
                onSelect={onSelect}
                showDivider={index < languages.length - 1}
              />
            ))}
          </View>
        ) : (
          <Text
            variant="body1Normal"
            allowFontScaling={false}
            accessibilityLiveRegion="polite"
            className="py-6 text-center text-neutral-strong"
            style={label}
          >
            <Trans>No Results found</Trans>
          </Text>
        )}
      </ScrollView>
      {isSearching ? null : (
        <Text
          variant="caption1Normal"
          allowFontScaling={false}
          className="px-2 pb-3 text-neutral-strong"
          style={language}
        >
          <Trans>
            This will be the language in which your calls are transcribed from this point forward. If you use
            the keyboard this will be the language your artificial voice speaks.
          </Trans>
        </Text>
      )}
      <RoomBelow />
    </View>
  );
}
