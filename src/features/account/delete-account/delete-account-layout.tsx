import { Stack } from "expo-router";
import { useSettings } from "#/src/api/queries/settings";
import { useTheme } from "#/src/design-system/theme";
import { useDebugOverrides } from "#/src/foundation/debug";
import { DELETE_ACCOUNT_DEBUG_PANEL_ID } from "./debug-panel";
import { DeleteAccountHeader } from "./delete-account-header";
import { DeleteAccountStepper } from "./stepper";
import { DeleteAccountStoreProvider } from "./store";

/** The steps on which a user leaves for good, one modal for the rest of the app. */
export function DeleteAccountLayout() {
  const { showUnlinkNumberStep } = useDebugOverrides(DELETE_ACCOUNT_DEBUG_PANEL_ID);
  const { data: isForwarding } = useSettings((settings) => settings.call_forwarding_enabled);
  const contentStyle = {
    backgroundColor: useTheme().tokens.colors.miscellaneous.sheet.background.neutral,
  };
  return (
    <DeleteAccountStoreProvider callForwardingEnabled={Boolean(showUnlinkNumberStep ?? isForwarding)}>
      <DeleteAccountHeader />
      <Stack screenOptions={{ headerShown: false, gestureEnabled: true, contentStyle }}>
        <Stack.Screen name="feedback" options={{ gestureEnabled: false }} />
        <Stack.Screen name="unlink-number" />
        <Stack.Screen name="what-to-expect" />
        <Stack.Screen name="success" options={{ gestureEnabled: false }} />
      </Stack>
      <DeleteAccountStepper />
    </DeleteAccountStoreProvider>
  );
}
