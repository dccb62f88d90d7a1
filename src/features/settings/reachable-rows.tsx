import { Trans, useLingui } from "@lingui/react/macro";
import { SettingsRow, SettingsSection } from "#/src/design-system/settings-rows";
import { Text } from "#/src/design-system/text";
import type { ReachablePhoneNumber } from "./reachable-phone-numbers";

interface ReachableSectionProps {
  numbers: readonly ReachablePhoneNumber[];
  testIDPrefix: string;
  /** Each number is shown as it is copied. */
  onCopy: (number: ReachablePhoneNumber) => void;
}

export function ReachableSection({ numbers, testIDPrefix, onCopy }: ReachableSectionProps) {
  const { t } = useLingui();
  return (
    <SettingsSection title={t`Reachable at`}>
      {numbers.map((number, index) => {
        const copy = () => onCopy(number);
        return (
          <SettingsRow.Root
            key={number.kind}
            showSeparator={index > 0}
            testID={`${testIDPrefix}-${number.kind === "personal" ? "personal-phone" : "phone"}`}
            onPress={copy}
            onLongPress={copy}
          >
            <SettingsRow.Content>
              <SettingsRow.Title>{number.formattedPhoneNumber}</SettingsRow.Title>
              <Text variant="footnoteNormal" className="text-neutral-weak">
                {number.kind === "personal" ? (
                  <Trans>Your personal phone number</Trans>
                ) : (
                  <Trans>Your Mavu phone number</Trans>
                )}
              </Text>
            </SettingsRow.Content>
          </SettingsRow.Root>
        );
      })}
    </SettingsSection>
  );
}
