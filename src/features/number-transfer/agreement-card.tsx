import { Trans, useLingui } from "@lingui/react/macro";
import { ScrollView, View } from "react-native";
import { Text } from "#/src/design-system/text";

const PADDING = 12;

/** What the user agrees to by submitting. */
export function Agreement() {
  const { t } = useLingui();
  const statements = [
    t`I am the registered IP Relay user of the telephone numbers listed above.`,
    t`I request that the default provider of IP Relay Service for these numbers be changed from my current default provider to Mavu.`,
    t`I appoint Mavu as my agent and authorize Mavu to carry out this change of my default provider.`,
    t`I understand that only one IP Relay provider may be selected as the default provider for any one telephone number.`,
  ];
  return (
    <View className="gap-2" style={{ padding: PADDING }}>
      <Text variant="body2High" className="text-neutral-strongest">
        <Trans>By submitting this form, you understand and agree to the following:</Trans>
      </Text>
      {statements.map((statement) => (
        <View key={statement} className="flex-row gap-2">
          <Text aria-hidden className="text-neutral-strong">
            •
          </Text>
          <Text className="flex-1 text-neutral-strong">{statement}</Text>
        </View>
      ))}
    </View>
  );
}

interface AgreementCardProps {
  /** What the floating button covers of the card. */
  buttonHeight: number;
  onScrollBeginDrag: () => void;
  onScrollEndDrag: () => void;
}

export const AgreementCard = ({ buttonHeight, ...drags }: AgreementCardProps) => (
  <View className="min-h-24 flex-1 overflow-hidden rounded-3xl bg-transparent-fills-thick">
    <ScrollView
      {...drags}
      tabIndex={0}
      nestedScrollEnabled
      contentContainerStyle={{ paddingBottom: buttonHeight }}
    >
      <Agreement />
    </ScrollView>
  </View>
);
