/*
 * Shows the address chosen for the emergency call, with a button that switches to editing. The
 * address comes from the provider's state, and the card renders nothing when there is none.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { formatEmergencyAddress } from "#/src/features/address";
import { useE911EmergencyLocation } from "./provider";

export function E911AddressCard() {
  const { t } = useLingui();
  const { state, actions } = useE911EmergencyLocation();
  const address = state.displayedAddress;
  if (!address) return null;
  // The apartment is left out of the formatted text and gets a smaller line of its own below, so
  // it doesn't appear twice. With apt "4B" that line reads "Apt 4B"; an empty or absent value
  // drops the line.
  const { apt } = address;
  return (
    <View testID="call.preflight.emergency-location.address" className="rounded-xl bg-neutral-weak px-4 py-3">
      <View className="flex-row items-center gap-3">
        <Text variant="body1Normal" maxFontSize={24} className="flex-1 text-neutral-strongest">
          {formatEmergencyAddress(address, { includeApt: false, separator: "\n" })}
        </Text>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t`Edit emergency address`}
          accessibilityHint={t`Opens address editing before starting the emergency call`}
          onPress={actions.editAddress}
          testID="call.preflight.emergency-location.edit"
          className="min-h-11 min-w-11 items-center justify-center active:opacity-60"
        >
          <Text variant="body1High" numberOfLines={1} maxFontSize={18} className="text-brand-strong">
            <Trans>Edit</Trans>
          </Text>
        </Pressable>
      </View>
      {apt ? (
        <Text variant="footnoteNormal" maxFontSize={18} className="text-neutral-strong">
          <Trans>Apt {apt}</Trans>
        </Text>
      ) : null}
    </View>
  );
}
