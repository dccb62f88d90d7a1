import { useLingui } from "@lingui/react/macro";
import { Stack } from "expo-router";
import { View } from "react-native";
import { CloseButton } from "#/src/design-system/close-button";
import { HeaderTitleText } from "#/src/design-system/header";
import { Text } from "#/src/design-system/text";
import { MavuNativeWebView } from "./mavu-native-web-view";
import { useWebViewController } from "./use-web-view-controller";

/** One of the maker's pages: its terms, its help. No other address opens here. */
export function WebViewScreen() {
  const { t } = useLingui();
  const { url, title = "", handleClose } = useWebViewController();
  return (
    <View className="flex-1 bg-beige-weakest">
      <Stack.Screen
        options={{
          title: "",
          headerTitle: () => <HeaderTitleText>{title}</HeaderTitleText>,
          headerLeft: () => <CloseButton onPress={handleClose} />,
        }}
      />
      {url ? (
        <MavuNativeWebView
          url={url}
          title={title}
          errorCopy={{ title: t`Couldn't load page`, retryLabel: t`Try Again` }}
          testID="web-page"
        />
      ) : (
        <View className="flex-1 items-center justify-center px-6">
          <Text variant="title3High" className="text-center text-neutral-strongest">
            {t`This link can't be opened`}
          </Text>
        </View>
      )}
    </View>
  );
}
