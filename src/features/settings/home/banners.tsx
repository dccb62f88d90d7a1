import { Trans, useLingui } from "@lingui/react/macro";
import { type Href, Link } from "expo-router";
import { Pressable, View } from "react-native";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";

export function SelfCertificationNotice({ onPress }: { onPress: () => void }) {
  const { t } = useLingui();
  return (
    <SettingsSection
      footer={t`Mavu is now certified by the FCC. Please complete a self certification to keep using Mavu.`}
    >
      <SettingsRow.Root showSeparator={false} testID="settings-self-certification-notice" onPress={onPress}>
        <SettingsRow.Icon name="warning-chat" className="text-danger-strong" />
        <SettingsRow.Content>
          <SettingsRow.Title>{t`Complete Self Certification`}</SettingsRow.Title>
        </SettingsRow.Content>
        <SettingsRow.Chevron />
      </SettingsRow.Root>
    </SettingsSection>
  );
}

export function CallForwardingPromotion({ href }: { href: Href }) {
  const { t } = useLingui();
  return (
    <Link href={href} asChild>
      <Pressable
        role="link"
        testID="settings-call-forwarding-promotion"
        accessibilityLabel={t`Use Mavu for incoming calls`}
        accessibilityHint={t`Opens call forwarding setup to receive incoming calls in Mavu`}
        className="flex-row flex-wrap items-center gap-x-3 gap-y-4 rounded-3xl bg-secondary-strongest-enabled p-5 active:opacity-80"
      >
        <Text variant="ppmoriTitle2Normal" maxFontSize={32} className="grow text-invert-strong">
          {t`Use Mavu for\nincoming calls`}
        </Text>
        <View className="min-h-11 items-center justify-center rounded-full bg-secondary-strong-enabled px-5">
          <Text variant="ppmoriBody1High" maxFontSize={28} className="text-onsecondary-strongest">
            <Trans>Activate</Trans>
          </Text>
        </View>
      </Pressable>
    </Link>
  );
}
