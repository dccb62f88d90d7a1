import { Trans, useLingui } from "@lingui/react/macro";
import { useRouter } from "expo-router";
import { ActivityIndicator, ScrollView, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { MavuIcon } from "#/src/design-system/icon";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { palette } from "#/src/design-system/tokens/palette";
import {
  useLiveTranscribeActivationController,
  useLiveTranscribeOverlayBottomInset,
} from "#/src/features/live-transcribe";
import { isDebuggerEnabled } from "#/src/foundation/debug";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { getNativeTabsBottomInset } from "#/src/foundation/insets";
import { getInitialInsets, useInsets } from "#/src/platform/window";
import { useStatusBarHeight } from "#/src/platform/window/status-bar";
import { useSupportStore } from "#/src/services/support/support-store";
import { ActionRow, NavigationRow } from "../rows";
import { CallForwardingPromotion, SelfCertificationNotice } from "./banners";
import { ProfileCard } from "./profile-card";
import { SettingsProvider, useSettings } from "./settings-provider";
import { useSettingsBanners } from "./use-settings-banners";

const MIN_HEADER_INSET = 52;

const ENABLE_FORWARDING = {
  pathname: "/call-forwarding/enable",
  params: { action: "enable" },
} as const;

function Header() {
  const paddingTop = Math.max(MIN_HEADER_INSET, useStatusBarHeight());
  return (
    <View className="px-5 pb-3" style={{ paddingTop }}>
      <Text variant="ppmoriTitleNormal" role="heading" className="text-secondary-strongest">
        <Trans>Settings</Trans>
      </Text>
    </View>
  );
}

function Banners() {
  const router = useRouter();
  const { showSelfCertification, selfCertificationTargetForm, showCallForwardingPromotion } =
    useSettingsBanners();
  const certify = () => {
    if (!selfCertificationTargetForm) return;
    const params = { targetForm: selfCertificationTargetForm };
    router.navigate({ pathname: "/compliance/sign-content", params });
  };
  if (showSelfCertification) return <SelfCertificationNotice onPress={certify} />;
  return showCallForwardingPromotion ? <CallForwardingPromotion href={ENABLE_FORWARDING} /> : null;
}

function LiveTranscribeRow() {
  const { t } = useLingui();
  const { isLiveTranscribeActivated, handleSettingsRowPress } = useLiveTranscribeActivationController();
  return (
    <SettingsRow.Root
      showSeparator={false}
      hasIcon
      testID="settings-live-transcribe"
      onPress={handleSettingsRowPress}
    >
      <MavuIcon
        name="settings-live-transcribe"
        size={24}
        maxDimensions={24}
        color={[palette.secondary[400], palette.secondary[800]]}
      />
      <SettingsRow.Content>
        <SettingsRow.Title>{t`Live Transcribe`}</SettingsRow.Title>
      </SettingsRow.Content>
      {isLiveTranscribeActivated ? null : (
        <Text maxFontSize={24} className="text-brand-strong">
          <Trans>Activate</Trans>
        </Text>
      )}
      <SettingsRow.Chevron />
    </SettingsRow.Root>
  );
}

interface FooterProps {
  version: string;
  buildNumber?: string;
  updateInfo?: string;
}

const Footer = ({ version, buildNumber, updateInfo }: FooterProps) => (
  <View className="gap-1">
    <Text variant="caption1Normal" className="text-center text-neutral-weak">
      {buildNumber ? (
        <Trans>
          Version {version} ({buildNumber})
        </Trans>
      ) : (
        <Trans>Version {version}</Trans>
      )}
    </Text>
    {updateInfo ? (
      <Text variant="caption1Normal" className="text-center text-neutral-weak">
        {updateInfo}
      </Text>
    ) : null}
  </View>
);

function SettingsScreen() {
  const { t } = useLingui();
  const settings = useSettings();
  const hasUnreadReplies = useSupportStore((support) => support.unreadCount > 0);
  const overlayInset = useLiveTranscribeOverlayBottomInset();
  const tabsInset = getNativeTabsBottomInset({
    fallbackBottomInset: getInitialInsets()?.bottom,
    liveBottomInset: useInsets().bottom,
    includeAndroidTabBar: true,
  });

  return (
    <View className="flex-1 bg-neutral-strongest">
      <Header />
      <ScrollView
        className="flex-1"
        contentContainerClassName="gap-6 px-4"
        contentContainerStyle={{ paddingBottom: 32 + tabsInset + overlayInset }}
      >
        <ProfileCard
          name={settings.displayName}
          phoneNumber={settings.phoneNumber}
          href={"/settings/profile"}
        />
        <Banners />
        <SettingsSection title={t`App Preferences`}>
          <NavigationRow
            iconName="phone"
            title={t`Call Preferences`}
            href={"/settings/call-preferences"}
            testID="settings-call-preferences"
            showSeparator={false}
          />
          <NavigationRow
            iconName="settings-number"
            title={t`Phone Number`}
            href={"/settings/phone-number"}
            testID="settings-phone-number"
          />
          <NavigationRow
            iconName="settings-voicemail"
            title={t`Voicemail Greeting`}
            href={"/settings/voicemail-greeting"}
            testID="settings-voicemail-greeting"
          />
          <NavigationRow
            iconName="settings-appearance"
            title={t`Appearance`}
            href={"/settings/appearance"}
            testID="settings-appearance"
          />
        </SettingsSection>
        <SettingsSection>
          <NavigationRow
            iconName="settings-transcripts"
            title={t`Transcripts`}
            href={"/settings/transcripts"}
            testID="settings-transcripts"
            showSeparator={false}
          />
        </SettingsSection>
        <SettingsSection>
          <LiveTranscribeRow />
        </SettingsSection>
        <SettingsSection title={t`Learn how to use Mavu`}>
          <NavigationRow
            iconName="settings-support"
            title={t`Get Support`}
            href={"/support"}
            testID="settings-support"
            showSeparator={false}
            trailing={hasUnreadReplies ? <SettingsRow.UnreadDot /> : null}
          />
          <ActionRow
            iconName="settings-faq"
            title={t`Frequently Asked Questions`}
            testID="settings-faq"
            hasChevron
            onPress={() => openWebView(EXTERNAL_URLS.faq, { title: t`FAQ` })}
          />
        </SettingsSection>
        <SettingsSection>
          <ActionRow
            iconName="settings-tell-a-friend"
            title={t`Tell a Friend`}
            testID="settings-tell-a-friend"
            showSeparator={false}
            onPress={settings.handleTellAFriend}
          />
          <ActionRow
            iconName="settings-rate"
            title={t`Rate Mavu`}
            testID="settings-rate-app"
            onPress={settings.handleRateApp}
          />
        </SettingsSection>
        <SettingsSection>
          <NavigationRow
            iconName="settings-privacy"
            title={t`Privacy & Consents`}
            href={"/settings/privacy"}
            testID="settings-privacy"
            showSeparator={false}
          />
        </SettingsSection>
        <SettingsSection>
          <ActionRow
            iconName="settings-log-out"
            title={settings.signingOut ? t`Logging out...` : t`Log Out`}
            testID="settings-sign-out"
            showSeparator={false}
            disabled={settings.signingOut}
            onPress={settings.handleSignOut}
            trailing={settings.signingOut ? <Spinner /> : null}
          />
        </SettingsSection>
        {isDebuggerEnabled() && settings.isDebugBubbleHidden ? (
          <Button variant="neutral" onPress={settings.handleShowDebugBubble}>
            <Text variant="body2High">Show Debug Bubble</Text>
          </Button>
        ) : null}
        <Footer
          version={settings.appVersion}
          buildNumber={settings.buildNumber}
          updateInfo={settings.updateInfo}
        />
      </ScrollView>
    </View>
  );
}

const Spinner = () => <ActivityIndicator color={useTheme().tokens.colors.icon.neutral.weak} />;

export const SettingsRoute = () => (
  <SettingsProvider>
    <SettingsScreen />
  </SettingsProvider>
);
