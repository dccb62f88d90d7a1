/*
 * Chooses what the middle of the emergency sheet shows, from the provider's state. Editing comes
 * first, then the permission help, then the loading text, and last the address or a note that none
 * was found.
 */
import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Text } from "#/src/design-system/text";
import { E911AddressCard } from "./address-card";
import { E911AddressEditor } from "./address-editor";
import { E911LocationPermissionHelp } from "./location-permission-help";
import { useE911EmergencyLocation } from "./provider";

export function E911EmergencyLocationBody() {
  const { t } = useLingui();
  const { state } = useE911EmergencyLocation();
  if (state.mode === "edit") return <E911AddressEditor />;
  if (state.locationPermissionHelpVisible) return <E911LocationPermissionHelp />;
  // An address that can already be shown isn't hidden by loading. The note about a missing address
  // has to wait until loading ends, or it would appear too early.
  if (!state.hasDisplayAddress && state.isAddressLoading) {
    return <StatusText text={t`Loading your registered emergency address.`} />;
  }
  // An error about the current location goes below the address, which stays in view.
  return (
    <View className="gap-3">
      {state.hasDisplayAddress ? (
        <E911AddressCard />
      ) : (
        <StatusText
          text={t`We couldn't find your registered emergency address. You can still place the emergency call.`}
        />
      )}
      {state.currentLocationError ? (
        <Text
          variant="caption1Normal"
          accessibilityLiveRegion="polite"
          testID="call.preflight.emergency-location.current-location-error"
          className="text-center text-danger-stronger"
        >
          {state.currentLocationError}
        </Text>
      ) : null}
    </View>
  );
}

const StatusText = ({ text }: { text: string }) => (
  <Text variant="body2Normal" className="py-3 text-center text-neutral-strong">
    {text}
  </Text>
);
