import { useLingui } from "@lingui/react/macro";
import { ScrollView, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { MavuIcon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { ContinueButton, StepFooter, StepTitle } from "./step-parts";
import { useUnlinkNumberController } from "./use-unlink-number-controller";

export function UnlinkNumberScreen() {
  const { t } = useLingui();
  const ctrl = useUnlinkNumberController();
  return (
    <View className="flex-1">
      <ScrollView alwaysBounceVertical={false} contentContainerClassName="gap-6 px-6 pt-8 pb-4">
        <View className="items-center gap-3">
          <MavuIcon
            name="link"
            size={40}
            className="text-icon-neutral-strongest"
            testID="delete-account-unlink-number-link-icon"
          />
          <StepTitle>{t`Enabled call forwarding?`}</StepTitle>
        </View>
        <View className="gap-4 rounded-3xl bg-transparent-fills-thick p-5">
          <Text variant="body1Normal" className="text-center text-neutral-strongest">
            {t`Please disable call forwarding before deleting your account.`}
          </Text>
          <Button
            variant="neutral"
            loading={ctrl.isDisabling}
            onPress={() => void ctrl.onDisableForwarding()}
            testID="delete-account-unlink-number-disable"
          >
            <Text
              variant="body2High"
              maxFontSize={24}
              className="text-center"
            >{t`Disable call forwarding`}</Text>
          </Button>
          <Text variant="footnoteNormal" className="text-center text-neutral-stronger">
            {t`If you are getting an error, it likely means that you already disabled call forwarding.`}
          </Text>
        </View>
      </ScrollView>
      <StepFooter>
        <ContinueButton onPress={ctrl.onContinue} testID="delete-account-unlink-number-continue">
          {t`Continue`}
        </ContinueButton>
      </StepFooter>
    </View>
  );
}
