/*
 * Shows the id from the route as centred text, with the name from the route as the header's title.
 * It looks up no call.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { Stack, useLocalSearchParams } from "expo-router";
import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { getFirstRouteParamValue } from "#/src/features/contacts";

/** No screen of the app leads here, only links do. */
export function RecentDetailScreen() {
  const { t } = useLingui();
  const params = useLocalSearchParams();
  // expo-router may give a parameter as a string, as an array of strings or not at all, so both
  // parameters go through the helper.
  const id = getFirstRouteParamValue(params.id);
  return (
    <View className="flex-1 items-center justify-center bg-beige-weakest p-6">
      <Stack.Screen options={{ title: getFirstRouteParamValue(params.name) ?? t`Details` }} />
      <Text className="text-center text-neutral-strongest">
        <Trans>Call detail: {id}</Trans>
      </Text>
    </View>
  );
}
