import { useGlobalSearchParams, useNavigation, usePathname, useSegments } from "expo-router";
import { CloseButton } from "#/src/design-system/close-button";
import { useCloseFlow } from "#/src/design-system/modal-flow";
import { Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { resolveFlowAction } from "./flow-action";
import { CallForwardingStoreProvider } from "./store";

/** Screens without a way back: while the result is awaited and after it, only the close button leads away. */
const NO_WAY_BACK = ["verifying", "success", "troubleshoot"];

/** All screens of the forwarding, one modal for the rest of the app. */
export function CallForwardingFlowLayout() {
  const pathname = usePathname();
  const segments: readonly string[] = useSegments();
  const { action } = useGlobalSearchParams();
  const close = useCloseFlow(useNavigation());
  const contentStyle = {
    backgroundColor: useTheme().tokens.colors.miscellaneous.sheet.background.neutral,
  };
  return (
    <CallForwardingStoreProvider action={resolveFlowAction({ pathname, segments, action })}>
      <Stack
        screenOptions={{
          title: "",
          headerShown: true,
          headerTransparent: true,
          headerShadowVisible: false,
          headerBackVisible: false,
          gestureEnabled: true,
          contentStyle,
          headerLeft: () => <CloseButton variant="grey" onPress={close} />,
        }}
      >
        {NO_WAY_BACK.map((name) => (
          <Stack.Screen key={name} name={name} options={{ gestureEnabled: false }} />
        ))}
      </Stack>
    </CallForwardingStoreProvider>
  );
}
