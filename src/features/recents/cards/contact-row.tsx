import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { NameText } from "#/src/design-system/name-text";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import type { SuggestedContact } from "../suggestions/selection";

/** The largest letters for a name, so that it isn't larger than the heading of the card. */
const MAX_NAME_SIZE = 20;

export function ContactRow({ contact, onCall }: { contact: SuggestedContact; onCall: () => void }) {
  const { t } = useLingui();
  const { name, firstName, lastName, initials } = contact;
  return (
    <View className="flex-row items-center gap-2">
      <View aria-hidden className="size-9 items-center justify-center rounded-full bg-beige-strongest">
        <Text variant="ppmoriCaptionHigh" allowFontScaling={false} className="text-neutral-strong">
          {initials}
        </Text>
      </View>
      <NameText
        variant="body2Normal"
        maxFontSize={MAX_NAME_SIZE}
        className="-top-px flex-1 text-neutral-strongest"
      >
        {firstName || lastName ? `${firstName} ` : name}
        <Text variant="body2High" maxFontSize={MAX_NAME_SIZE} className="text-neutral-strongest">
          {lastName}
        </Text>
      </NameText>
      <Pressable
        role="button"
        accessibilityLabel={t`Call ${name}`}
        accessibilityHint={t`Starts a call`}
        hitSlop={4}
        onPress={onCall}
        className="size-9 items-center justify-center rounded-full bg-success-weak-enabled active:bg-success-weak-tap"
      >
        <MavuIcon name="phone-filled" size={20} className="text-icon-success-strong" />
      </Pressable>
    </View>
  );
}

/** Shown while the suggested contacts are being chosen. */
export const SuggestedContactSkeletonRow = ({ nameWidth }: { nameWidth: `${number}%` }) => (
  <View aria-hidden className="flex-row items-center gap-2">
    <View className="size-9 rounded-full bg-beige-weak" />
    <View className="flex-1">
      <View className="h-5 max-w-[180px] rounded-full bg-beige-weak" style={{ width: nameWidth }} />
    </View>
    <View className="size-9 rounded-full bg-beige-weak" />
  </View>
);
