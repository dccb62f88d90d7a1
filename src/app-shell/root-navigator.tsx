import { useLingui } from "@lingui/react/macro";
import { CloseButton } from "#/src/design-system/close-button";
import { HeaderTitleText } from "#/src/design-system/header";
import { useTheme } from "#/src/design-system/theme";
import { useRouteGroup } from "#/src/services/auth/routing";
import { usePreAuthQueries, useScamDetection } from "#/src/services/device/access-guard";
import { BlockScreen } from "./block-screen";
import { noBackButton } from "./no-back-button";
import { Stack } from "./stack";
import { useSplash } from "./use-splash";

const renderSupportCloseButton = () => <CloseButton />;

/** Shows the screens of the user's route group, or the block screen in their place. */
export function RootNavigator() {
  const routeGroup = useRouteGroup();
  usePreAuthQueries();
  const blockReason = useScamDetection({ carrierRulesEnabled: routeGroup === "app" });
  useSplash();
  const { t } = useLingui();
  const { colors, typography } = useTheme().tokens;

  if (blockReason !== "none") return <BlockScreen reason={blockReason} />;

  const { fontFamily } = typography.ppmoriTitleNormal;
  const header = {
    headerShown: true,
    headerTitle: HeaderTitleText,
    headerTitleAlign: "center",
    headerShadowVisible: false,
  } as const;

  return (
    <Stack screenOptions={{ headerShown: false }}>
      <Stack.Protected guard={routeGroup === "app"}>
        <Stack.Screen name="(app)" />
      </Stack.Protected>
      <Stack.Protected guard={routeGroup === "onboarding"}>
        <Stack.Screen name="(onboarding)" />
      </Stack.Protected>
      <Stack.Screen
        name="webview"
        options={{
          ...header,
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
      <Stack.Screen
        name="support"
        options={{
          ...header,
          presentation: "fullScreenModal",
          title: t`Mavu Customer Support`,
          headerRight: renderSupportCloseButton,
          headerTintColor: colors.text.neutral.strongest,
          headerStyle: { backgroundColor: colors.background.neutral.strongest },
          contentStyle: { backgroundColor: colors.background.neutral.strongest },
        }}
      />
    </Stack>
  );
}
