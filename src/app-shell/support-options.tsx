import { useLingui } from "@lingui/react/macro";
import type { NativeStackNavigationOptions } from "expo-router";
import { CloseButton } from "#/src/design-system/close-button";
import { HeaderTitleText } from "#/src/design-system/header";
import { useTheme } from "#/src/design-system/theme";
import { useGoBack } from "#/src/design-system/use-go-back";
import { useHome } from "#/src/services/auth/use-home";
import { noBackButton } from "./no-back-button";

export const titledHeader: NativeStackNavigationOptions = {
  headerShown: true,
  headerTitle: HeaderTitleText,
  headerTitleAlign: "center",
  headerShadowVisible: false,
};

const SupportCloseButton = () => <CloseButton onPress={useGoBack(useHome())} />;

const renderSupportCloseButton = () => <SupportCloseButton />;

/** The support chat looks the same before and after signing in. */
export function useSupportOptions(): NativeStackNavigationOptions {
  const { t } = useLingui();
  const { background, text } = useTheme().tokens.colors;
  const neutral = { backgroundColor: background.neutral.strongest };
  return {
    ...titledHeader,
    presentation: "fullScreenModal",
    title: t`Mavu Customer Support`,
    ...noBackButton,
    headerRight: renderSupportCloseButton,
    headerTintColor: text.neutral.strongest,
    headerStyle: neutral,
    contentStyle: neutral,
  };
}
