import "./legacy-preferences";
// A former install's favourites are taken over while its own user is signed in, never for the next one.
import "#/src/services/contacts/favorites-store";
import { useLingui } from "@lingui/react/macro";
import type { NativeStackNavigationOptions } from "expo-router";
import { formSheet, Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { useAppHeartbeatEventHandlers } from "#/src/features/support";
import { useFontScale } from "#/src/platform/window";
import { useBootstrapQueries } from "./bootstrap-queries";
import { createComplianceStackScreenOptions } from "./compliance-sheet-options";
import { noBackButton } from "./no-back-button";
import { useRevokedNumberSessionGuard } from "./revoked-number-guard";
import { titledHeader, useSupportOptions } from "./support-options";
import { useOpeningTab } from "./tabs/opening-tab";

const dismissable: NativeStackNavigationOptions = { gestureEnabled: true };

/** The stack of somebody signed in: the tabs, and what any of them may open above itself. */
export function AppLayout() {
  useBootstrapQueries();
  useAppHeartbeatEventHandlers();
  useRevokedNumberSessionGuard();

  const openingTab = useOpeningTab();
  const supportOptions = useSupportOptions();
  const { t } = useLingui();
  const fontScale = useFontScale();
  const { tokens } = useTheme();
  const { colors, radius, typography } = tokens;
  const { fontFamily, fontSize } = typography.ppmoriBody2High;
  const sheetNeutral = { backgroundColor: colors.miscellaneous.sheet.background.neutral };
  const sheetBase = { backgroundColor: colors.miscellaneous.sheet.background.base };

  const complianceSheet = (title: string, overrides?: NativeStackNavigationOptions) =>
    createComplianceStackScreenOptions(tokens, {}, { title, ...overrides });

  const compactSheet = (title: string, overrides?: NativeStackNavigationOptions) =>
    createComplianceStackScreenOptions(
      tokens,
      { fontScale, iosCompactDetent: true },
      { title, ...overrides },
    );

  const sheet = (title: string, overrides?: NativeStackNavigationOptions) =>
    formSheet({
      title,
      gestureEnabled: true,
      contentStyle: sheetBase,
      sheetAllowedDetents: "fitToContents",
      sheetCornerRadius: radius["3xl"],
      sheetExpandsWhenScrolledToEdge: false,
      sheetGrabberVisible: false,
      sheetResizeAnimationEnabled: true,
      ...overrides,
    });

  const neutralSheet = (title: string) =>
    sheet(title, { contentStyle: sheetNeutral, sheetGrabberVisible: true });

  return (
    <Stack
      screenOptions={{
        headerShown: false,
        contentStyle: { backgroundColor: colors.background.beige.weakest },
      }}
    >
      <Stack.Screen name="(tabs)" initialParams={openingTab && { screen: openingTab }} />
      <Stack.Screen
        name="voicemail-greeting"
        initialParams={{ isModal: "true" }}
        options={{ presentation: "modal", headerShown: true }}
      />
      <Stack.Screen name="modal" options={{ presentation: "modal" }} />
      <Stack.Screen name="contacts-modal" options={{ presentation: "fullScreenModal" }} />
      <Stack.Screen name="support" options={supportOptions} />
      <Stack.Screen
        name="live-transcribe"
        options={{
          presentation: "card",
          animation: "slide_from_bottom",
          animationDuration: 250,
          gestureEnabled: false,
        }}
      />
      <Stack.Screen
        name="call-forwarding"
        options={{ presentation: "modal", animation: "slide_from_bottom" }}
      />
      <Stack.Screen
        name="rate-us"
        options={{
          presentation: "transparentModal",
          animation: "slide_from_bottom",
          contentStyle: { backgroundColor: "transparent" },
        }}
      />
      <Stack.Screen name="compliance/change-service-type" options={compactSheet(t`Change service type?`)} />
      <Stack.Screen
        name="compliance/have-used-ip-relay"
        options={compactSheet("", { sheetAllowedDetents: [0.46] })}
      />
      <Stack.Screen
        name="compliance/sign-content"
        options={complianceSheet(t`Sign consent`, {
          sheetAllowedDetents: [0.92],
          sheetShouldOverflowTopInset: false,
        })}
      />
      <Stack.Screen
        name="consent/email-copy"
        options={complianceSheet(t`Request an email copy`, dismissable)}
      />
      <Stack.Screen
        name="consent/paper-copy"
        options={complianceSheet(t`Order a paper copy`, {
          ...dismissable,
          sheetShouldOverflowTopInset: false,
        })}
      />
      <Stack.Screen name="consent/signature" options={complianceSheet(t`Edit your signature`, dismissable)} />
      <Stack.Screen
        name="consent/withdrawal"
        options={complianceSheet(t`Withdraw consent`, { ...dismissable, contentStyle: sheetBase })}
      />
      <Stack.Screen name="emergency-location" options={sheet(t`Emergency location`)} />
      <Stack.Screen name="profile-email" options={neutralSheet(t`Update email`)} />
      <Stack.Screen name="profile-name" options={neutralSheet(t`Update name`)} />
      <Stack.Screen name="microphone-permission" options={sheet(t`Microphone permission`)} />
      <Stack.Screen
        name="settings/transcripts/rename"
        options={complianceSheet(t`Rename transcript`, dismissable)}
      />
      <Stack.Screen
        name="delete-account"
        options={{
          ...titledHeader,
          presentation: "fullScreenModal",
          title: t`Delete Account`,
          headerTransparent: false,
          ...noBackButton,
          headerLargeTitleEnabled: false,
          headerTitleStyle: { color: colors.text.neutral.strongest, fontFamily, fontSize },
          headerStyle: sheetNeutral,
          contentStyle: sheetNeutral,
        }}
      />
    </Stack>
  );
}
