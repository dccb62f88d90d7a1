import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { ComplianceSheetHeader } from "../sheet-header";
import { QuestionSheet } from "./question-sheet";
import { useChangeServiceTypeController } from "./use-change-service-type-controller";

/** Asks before the user's service is changed, and tells what that means. */
export function ChangeServiceTypeScreen() {
  const { t } = useLingui();
  const { targetForm, title, body, canChange, closeStack, handleChangePress, handleLearnMorePress } =
    useChangeServiceTypeController();
  if (!targetForm) return <QuestionSheet />;

  return (
    <QuestionSheet>
      <ComplianceSheetHeader title={title} titleNumberOfLines={2} onClosePress={closeStack} />
      <Text variant="body2Normal" className="text-center text-neutral-strong">
        {body}
      </Text>
      <View className="gap-2 pt-2">
        <Button
          className="min-h-12"
          disabled={!canChange}
          onPress={handleChangePress}
          testID="change-service-type-change"
        >
          <Text variant="body2High">
            <Trans>Change</Trans>
          </Text>
        </Button>
        <Button
          variant="neutral"
          className="min-h-12 border-0 bg-transparent-fills-thick"
          accessibilityLabel={t`Keep current service`}
          accessibilityHint={t`Dismisses the compliance sheet without changing your service type`}
          onPress={closeStack}
          testID="change-service-type-keep-current"
        >
          <Text variant="body2High" className="text-center">
            <Trans>Keep current service</Trans>
          </Text>
        </Button>
        <Button
          variant="naked"
          accessibilityLabel={t`Learn More`}
          accessibilityHint={t`Opens a help article about service types`}
          onPress={handleLearnMorePress}
          testID="change-service-type-learn-more"
        >
          <Text variant="body2High">
            <Trans>Learn More</Trans>
          </Text>
        </Button>
      </View>
    </QuestionSheet>
  );
}
