import { useLingui } from "@lingui/react/macro";
import { FlashList } from "@shopify/flash-list";
import { useRouter } from "expo-router";
import { useState } from "react";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Pressable } from "#/src/design-system/pressable";
import { SearchBar } from "#/src/design-system/search-bar";
import { Text } from "#/src/design-system/text";
import type { Country } from "#/src/foundation/phone-numbers/countries";
import { useInsets } from "#/src/platform/window";
import { useAuthFlow } from "../../auth/auth-flow";
import { searchCountries } from "./search-countries";

interface CountryRowProps {
  item: Country;
  onSelect: (code: string) => void;
}

const CountryRow = ({ item, onSelect }: CountryRowProps) => (
  <Pressable
    role="button"
    onPress={() => onSelect(item.code)}
    className="min-h-[52px] flex-row items-center gap-3 px-5 py-2 active:bg-neutral-weak web:focus-visible:-outline-offset-4"
  >
    <Text aria-hidden variant="title3Normal">
      {item.flag}
    </Text>
    <Text variant="body1Normal" className="flex-1 text-neutral-strongest">
      {item.name}
    </Text>
    <Text variant="body2Normal" className="text-neutral-strong">
      {item.dialCode}
    </Text>
  </Pressable>
);

export function CountryPickerScreen() {
  const { t } = useLingui();
  const { setCountryCode } = useAuthFlow();
  const router = useRouter();
  const { top, bottom } = useInsets();
  const [search, setSearch] = useState("");

  const choose = (code: string) => {
    setCountryCode(code);
    router.back();
  };

  return (
    <View className="flex-1 bg-miscellaneous-sheet-background-neutral" style={{ paddingTop: top }}>
      <View aria-hidden className="mt-2 h-1 w-9 self-center rounded-full bg-neutral-weakest" />
      <View className="flex-row items-center justify-between gap-3 py-3 pr-3 pl-5">
        <Text variant="title3High" accessibilityRole="header" className="flex-1 text-neutral-strongest">
          {t`Select country`}
        </Text>
        <IconButton
          variant="neutral"
          className="bg-transparent-fills-thick"
          aria-label={t`Close`}
          accessibilityHint={t`Closes the country picker`}
          onPress={() => router.back()}
        >
          <MavuIcon name="x" size={20} className="text-icon-neutral-stronger" />
        </IconButton>
      </View>
      <View className="px-5 pb-2">
        <SearchBar
          value={search}
          onChangeText={setSearch}
          accessibilityLabel={t`Search countries`}
          accessibilityHint={t`Type to filter the country list`}
          placeholder={t`Search countries...`}
        />
      </View>
      <FlashList
        data={searchCountries(search)}
        keyExtractor={({ code }) => code}
        renderItem={({ item }) => <CountryRow item={item} onSelect={choose} />}
        keyboardShouldPersistTaps="always"
        contentContainerStyle={{ paddingBottom: bottom }}
      />
    </View>
  );
}
