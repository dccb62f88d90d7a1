import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useE911EmergencyLocation } from "./provider";

export function E911EmergencyLocationTitle() {
  return (
    <View className="min-h-11 flex-row items-center">
      <View className="size-11">
        <BackArrow />
      </View>
      <Text
        role="heading"
        variant="title3High"
        numberOfLines={2}
        adjustsFontSizeToFit
        minimumFontScale={0.8}
        // Larger text has no room on a narrow screen.
        maxFontSize={20}
        className="flex-1 text-center text-neutral-strongest"
      >
        <Trans>Address used for 911 call</Trans>
      </Text>
      <View className="size-11" />
    </View>
  );
}

/** Leads back to the address from the editor and from the help with permissions. */
function BackArrow() {
  const { t } = useLingui();
  const { state, actions } = useE911EmergencyLocation();
  const isHelp = state.locationPermissionHelpVisible && state.mode === "confirm";
  if (!isHelp && state.mode !== "edit") return null;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t`Back`}
      accessibilityHint={
        isHelp
          ? t`Returns to emergency address confirmation`
          : t`Returns to the emergency address confirmation sheet`
      }
      onPress={isHelp ? actions.dismissLocationPermissionHelp : actions.cancelEditAddress}
      testID={
        isHelp
          ? "call.preflight.emergency-location.location-permission-help.back"
          : "call.preflight.emergency-location.edit.back"
      }
      className="size-11 items-center justify-center rounded-full active:bg-neutral-weak"
    >
      <MavuIcon name="arrow-left" size={20} className="text-icon-neutral-strongest" />
    </Pressable>
  );
}
