import { Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { useRouteGroup } from "#/src/services/auth/routing";
import { usePreAuthQueries, useScamDetection } from "#/src/services/device/access-guard";
import { BlockScreen } from "./block-screen";
import { noBackButton } from "./no-back-button";
import { titledHeader, useSupportOptions } from "./support-options";
import { useSplash } from "./use-splash";

/** Shows the screens of the user's route group, or the block screen in their place. */
export function RootNavigator() {
  const routeGroup = useRouteGroup();
  usePreAuthQueries();
  const blockReason = useScamDetection({ carrierRulesEnabled: routeGroup === "app" });
  useSplash();
  const supportOptions = useSupportOptions();
  const { colorScheme, tokens } = useTheme();
  const { colors, typography } = tokens;

  if (blockReason !== "none") return <BlockScreen reason={blockReason} />;

  const { fontFamily } = typography.ppmoriTitleNormal;
  return (
    // Holds for all screens inside, as long as they don't name their own.
    <Stack screenOptions={{ headerShown: false, statusBarStyle: colorScheme === "dark" ? "light" : "dark" }}>
      <Stack.Protected guard={routeGroup === "app"}>
        <Stack.Screen name="(app)" />
      </Stack.Protected>
      <Stack.Protected guard={routeGroup === "onboarding"}>
        <Stack.Screen name="(onboarding)" />
      </Stack.Protected>
      <Stack.Screen
        name="webview"
        options={{
          ...titledHeader,
          presentation: "modal",
          ...noBackButton,
          headerTintColor: colors.text.brand.strong,
          headerTitleStyle: {
            color: colors.text.secondary.strongest,
            fontFamily,
            fontSize: 16,
          },
          headerStyle: { backgroundColor: colors.background.beige.weakest },
        }}
      />
      <Stack.Screen name="support" options={supportOptions} />
    </Stack>
  );
}
