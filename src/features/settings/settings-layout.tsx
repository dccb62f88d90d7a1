import { useLingui } from "@lingui/react/macro";
import type { NativeStackNavigationOptions } from "expo-router";
import { HeaderTitleText, headerBackButton } from "#/src/design-system/header";
import { formSheet, Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { useDetailsHeaderOptions } from "#/src/features/contacts";

/** The stack of the settings tab. */
export function SettingsLayout() {
  const { t } = useLingui();
  const detailsHeader = useDetailsHeaderOptions();
  const { colors, radius, typography } = useTheme().tokens;
  const { fontFamily, fontSize, weight } = typography.ppmoriBody2High;
  const background = { backgroundColor: colors.background.neutral.strongest };

  const titled = (title: string): NativeStackNavigationOptions => ({
    title,
    headerStyle: background,
    headerShadowVisible: false,
    headerTintColor: colors.icon.neutral.strongest,
    headerTitle: HeaderTitleText,
    headerTitleAlign: "center",
    headerTitleStyle: { color: colors.text.neutral.strongest, fontFamily, fontSize, fontWeight: weight },
    headerBackVisible: false,
    headerLeft: headerBackButton,
  });

  return (
    <Stack screenOptions={{ contentStyle: background }}>
      <Stack.Screen name="index" options={{ headerShown: false, title: t`Settings` }} />
      <Stack.Screen name="profile" options={titled(t`Profile`)} />
      <Stack.Screen name="call-preferences" options={titled(t`Call Preferences`)} />
      <Stack.Screen name="language" options={titled(t`Language`)} />
      <Stack.Screen name="quick-replies" options={titled(t`Quick Replies`)} />
      <Stack.Screen name="quick-reply-editor" options={titled(t`Message`)} />
      <Stack.Screen name="language-tone" options={titled(t`Language & Tone`)} />
      <Stack.Screen name="tone" options={titled(t`Tone`)} />
      <Stack.Screen name="phone-number" options={titled(t`Phone Number`)} />
      <Stack.Screen name="appearance" options={titled(t`Appearance`)} />
      <Stack.Screen name="transcripts/index" options={titled(t`Transcripts`)} />
      <Stack.Screen name="live-transcribe" options={titled(t`Live Transcribe`)} />
      <Stack.Screen name="privacy" options={titled(t`Privacy & Consents`)} />
      <Stack.Screen name="consent" options={titled(t`Consent`)} />
      <Stack.Screen name="default-provider" options={titled(t`Default Provider`)} />
      <Stack.Screen name="faq" options={titled(t`FAQ`)} />
      <Stack.Screen name="blocked-contacts" options={titled(t`Blocked Contacts`)} />
      <Stack.Screen
        name="voicemail-greeting"
        options={{ ...titled(t`Voicemail Greeting`), headerTransparent: true, headerStyle: undefined }}
      />
      <Stack.Screen
        name="live-transcribe-activation"
        options={formSheet({
          gestureEnabled: false,
          contentStyle: { backgroundColor: colors.miscellaneous.sheet.background.base },
          sheetAllowedDetents: "fitToContents",
          sheetCornerRadius: radius["3xl"],
          sheetExpandsWhenScrolledToEdge: false,
          sheetGrabberVisible: false,
        })}
      />
      <Stack.Screen
        name="(details)"
        options={{ ...detailsHeader, headerTintColor: colors.icon.neutral.strongest }}
      />
    </Stack>
  );
}
