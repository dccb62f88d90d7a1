import { useLingui } from "@lingui/react/macro";
import { Stack } from "#/src/design-system/stack";
import { useTheme } from "#/src/design-system/theme";
import { useDetailsHeaderOptions } from "../details-layout";

/** The stack of the contacts tab: details open above the list. */
export function ContactsLayout() {
  const { t } = useLingui();
  const { background } = useTheme().tokens.colors;
  const detailsHeader = useDetailsHeaderOptions();
  return (
    <Stack>
      <Stack.Screen
        name="index"
        options={{
          headerShown: false,
          title: t`Contacts`,
          contentStyle: { backgroundColor: background.beige.weakest },
        }}
      />
      <Stack.Screen name="(details)" options={detailsHeader} />
    </Stack>
  );
}
