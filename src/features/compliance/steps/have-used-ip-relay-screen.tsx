import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Text } from "#/src/design-system/text";
import { ComplianceSheetHeader } from "../sheet-header";
import { QuestionSheet } from "./question-sheet";
import { USED_IP_RELAY_VALUES, useHaveUsedIpRelayController } from "./use-have-used-ip-relay-controller";

const USED_IP_RELAY_TEST_IDS = {
  yes: "change-service-type-used-ip-relay-yes",
  no: "change-service-type-used-ip-relay-no",
  notSure: "change-service-type-used-ip-relay-not-sure",
  learnMore: "change-service-type-used-ip-relay-learn-more",
} as const;

const HaveUsedIpRelayTitle = () => (
  <Text
    role="heading"
    variant="body2High"
    maxFontSize={24}
    numberOfLines={2}
    className="text-center text-neutral-strongest"
  >
    <Trans>Have you used IP Relay before?</Trans>
  </Text>
);

/** Asks about former use of the service: such users may bring along their number from another provider. */
export function HaveUsedIpRelayScreen() {
  const { t } = useLingui();
  const { closeStack, handleOptionPress, handleLearnMorePress } = useHaveUsedIpRelayController();
  const answers = [
    { key: "yes", label: t`Yes` },
    { key: "no", label: t`No` },
    { key: "notSure", label: t`Not sure` },
  ] as const;

  return (
    <QuestionSheet>
      <ComplianceSheetHeader title="" onClosePress={closeStack} />
      <HaveUsedIpRelayTitle />
      <View className="gap-2">
        {answers.map(({ key, label }) => (
          <Button
            key={key}
            variant="neutral"
            className="min-h-12 border-0 bg-transparent-fills-thick"
            onPress={handleOptionPress(USED_IP_RELAY_VALUES[key])}
            testID={USED_IP_RELAY_TEST_IDS[key]}
          >
            <Text variant="body2High" maxFontSize={20}>
              {label}
            </Text>
          </Button>
        ))}
      </View>
      <Button
        variant="naked"
        size="sm"
        onPress={handleLearnMorePress}
        testID={USED_IP_RELAY_TEST_IDS.learnMore}
      >
        <Text variant="body2High" maxFontSize={20} className="text-center">
          <Trans>Learn more about IP Relay</Trans>
        </Text>
      </Button>
    </QuestionSheet>
  );
}
