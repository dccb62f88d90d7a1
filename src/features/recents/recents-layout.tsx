/*
 * Sets up a navigation stack with the list at its index, a detail route and a group of detail
 * screens. The list hides the stack's header, and the group takes its header options from the
 * contacts feature.
 */
import { useLingui } from "@lingui/react/macro";
import { HeaderTitleText, headerBackButton, IS_IOS_26_PLUS } from "#/src/design-system/header";
import { Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { useDetailsHeaderOptions } from "#/src/features/contacts";

/** The stack of the recents tab: details open above the list. */
export function RecentsLayout() {
  const { t } = useLingui();
  const { background, text } = useTheme().tokens.colors;
  const detailsHeader = useDetailsHeaderOptions();
  // The detail route gets no title here, because RecentDetailScreen sets its own through
  // Stack.Screen while it renders.
  return (
    <Stack>
      <Stack.Screen
        name="index"
        options={{
          headerShown: false,
          title: t`Recents`,
          contentStyle: { backgroundColor: background.beige.weakest },
        }}
      />
      <Stack.Screen
        name="[id]"
        options={{
          headerStyle: { backgroundColor: background.beige.weakest },
          headerTitle: HeaderTitleText,
          headerTitleAlign: "center",
          headerTintColor: text.brand.strong,
          headerShadowVisible: false,
          headerBackVisible: IS_IOS_26_PLUS,
          headerLeft: headerBackButton,
        }}
      />
      <Stack.Screen name="(details)" options={detailsHeader} />
    </Stack>
  );
}
