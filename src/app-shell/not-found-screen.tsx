import { Trans, useLingui } from "@lingui/react/macro";
import { Link, Stack } from "expo-router";
import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { useHome } from "#/src/services/auth/use-home";

export function NotFoundScreen() {
  const { t } = useLingui();
  const home = useHome();
  return (
    <>
      <Stack.Screen options={{ title: t`Oops!` }} />
      <View className="flex-1 items-center justify-center bg-beige-weakest p-5">
        <Text
          variant="ppmoriTitle2High"
          accessibilityRole="header"
          className="text-center text-neutral-strongest"
        >
          <Trans>This screen doesn't exist.</Trans>
        </Text>
        <Link href={home} className="mt-4 py-4">
          <Text variant="body2High" className="text-brand-strong">
            <Trans>Go to home screen!</Trans>
          </Text>
        </Link>
      </View>
    </>
  );
}
