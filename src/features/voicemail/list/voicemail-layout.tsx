import { useLingui } from "@lingui/react/macro";
import { HeaderTitleText, headerBackButton, IS_IOS_26_PLUS } from "#/src/design-system/header";
import { Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { useDetailsHeaderOptions } from "#/src/features/contacts";

/** The stack of the voicemail tab: a message and the details of its caller open above the list. */
export function VoicemailLayout() {
  const { t } = useLingui();
  const { background } = useTheme().tokens.colors;
  const detailsHeader = useDetailsHeaderOptions();
  const color = { backgroundColor: background.beige.weakest };
  return (
    <Stack screenOptions={{ contentStyle: color }}>
      <Stack.Screen
        name="index"
        options={{
          title: t`Voicemail`,
          headerShown: false,
          headerLargeTitle: false,
          headerTitleAlign: "center",
          headerBackButtonDisplayMode: "minimal",
        }}
      />
      <Stack.Screen
        name="[id]"
        options={{
          title: "",
          headerTitle: HeaderTitleText,
          headerTransparent: false,
          headerStyle: color,
          headerShadowVisible: false,
          headerTitleAlign: "center",
          headerBackVisible: IS_IOS_26_PLUS,
          headerLeft: headerBackButton,
        }}
      />
      <Stack.Screen name="(details)" options={detailsHeader} />
    </Stack>
  );
}
