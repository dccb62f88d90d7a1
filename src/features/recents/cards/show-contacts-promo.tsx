import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { PromoCtaButton } from "./cta-buttons";

/** Shown below a short call history while the app may not read the contacts. */
export function ShowContactsPromo({ onSeeContacts }: { onSeeContacts: () => void }) {
  const { t } = useLingui();
  return (
    <View className="gap-8 px-10 pt-6 pb-8">
      <View className="gap-2">
        <Text
          variant="ppmoriTitle1High"
          accessibilityRole="header"
          className="text-center text-secondary-strongest"
        >
          {t`Show my contacts`}
        </Text>
        <Text variant="ppmoriBody2Normal" className="text-center text-neutral-strongest">
          {t`Find all your contacts in one place, make calls faster, and see who calls you.`}
        </Text>
      </View>
      <PromoCtaButton tone="secondary" label={t`See all contacts`} onPress={onSeeContacts} />
    </View>
  );
}
