/*
 * Shows the buttons below the address while it isn't being edited. Each button reads its state and
 * its action from the provider's context, so none of them takes props. The settings button stands
 * alone while the permission help is visible; otherwise the user can confirm and call or switch to
 * the current location.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { Button } from "#/src/design-system/button";
import { Icon } from "#/src/design-system/icon";
import { Text } from "#/src/design-system/text";
import { useE911EmergencyLocation } from "./provider";

/** The editor brings a button of its own. */
export function E911EmergencyLocationActions() {
  const { state } = useE911EmergencyLocation();
  if (state.mode === "edit") return null;
  return (
    <View className="gap-3 pt-6">
      {state.locationPermissionHelpVisible ? (
        <OpenSettingsButton />
      ) : (
        <>
          <ConfirmAndCallButton />
          <CurrentLocationButton />
        </>
      )}
    </View>
  );
}

/**
 * Takes the place of both other buttons, to match the permission help that the body shows under
 * the same flag. It is disabled, without a loading sign, while the location is being patched.
 */
function OpenSettingsButton() {
  const { t } = useLingui();
  const { state, actions } = useE911EmergencyLocation();
  return (
    <Button
      size="lg"
      disabled={state.isPatchingLocation}
      accessibilityHint={t`Opens your device settings so you can allow location access`}
      onPress={actions.openLocationSettings}
      testID="call.preflight.emergency-location.open-location-settings"
    >
      <Text variant="body2High" maxFontSize={22}>
        <Trans>Open Settings</Trans>
      </Text>
    </Button>
  );
}

/**
 * Shows loading only while the location is patched. A running search for the current position
 * doesn't hold it back: the user can call at once, with the address shown so far.
 */
function ConfirmAndCallButton() {
  const { t } = useLingui();
  const { state, actions } = useE911EmergencyLocation();
  return (
    <Button
      size="lg"
      loading={state.isPatchingLocation}
      accessibilityHint={t`Updates your emergency location, then starts the emergency call`}
      onPress={actions.confirmAndCall}
      testID="call.preflight.emergency-location.confirm"
    >
      <Text
        variant="body2High"
        numberOfLines={1}
        adjustsFontSizeToFit
        minimumFontScale={0.85}
        maxFontSize={22}
      >
        <Trans>Confirm and Call</Trans>
      </Text>
    </Button>
  );
}

/**
 * Blocked by its own search and by the patch that comes before a call, but it shows loading only
 * for the search. During the patch the loading sign therefore stays on the confirm button alone.
 */
function CurrentLocationButton() {
  const { t } = useLingui();
  const { state, actions } = useE911EmergencyLocation();
  return (
    <Button
      variant="neutral"
      size="lg"
      disabled={state.isPatchingLocation || state.isRequestingLocation}
      loading={state.isRequestingLocation}
      accessibilityHint={t`Requests permission to use your current location for this emergency call`}
      onPress={actions.useCurrentLocation}
      testID="call.preflight.emergency-location.use-current-location"
    >
      <Icon
        name="location"
        className="size-6"
        testID="call.preflight.emergency-location.use-current-location.icon"
      />
      <Text
        variant="body2High"
        numberOfLines={1}
        adjustsFontSizeToFit
        minimumFontScale={0.85}
        maxFontSize={18}
        className="shrink"
      >
        <Trans>Use my current location</Trans>
      </Text>
    </Button>
  );
}
