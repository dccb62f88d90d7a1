import { useLingui } from "@lingui/react/macro";
import { type StyleProp, View, type ViewStyle } from "react-native";
import { Text } from "#/src/design-system/text";
import { CallFriendCard, type SuggestedContactsProps } from "./call-friend-card";
import { PromoCtaButton } from "./cta-buttons";

interface CallFriendPromoProps extends SuggestedContactsProps {
  suggestedContactsLoading?: boolean;
  onTryDemoCall: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Shown below a short call history: suggests contacts to call, or a test call. */
export function CallFriendPromo({
  suggestedContactsLoading = false,
  onTryDemoCall,
  style,
  ...suggested
}: CallFriendPromoProps) {
  const { t } = useLingui();
  return (
    <View className="items-center px-5 pt-6" style={style}>
      <View className="w-full max-w-[322px] items-center gap-2">
        <CallFriendCard {...suggested} isLoading={suggestedContactsLoading} />
        <Text variant="subheadingNormal" className="text-center text-neutral-strong">{t`or`}</Text>
        <PromoCtaButton tone="secondary" label={t`Try a test call`} onPress={onTryDemoCall} />
      </View>
    </View>
  );
}
