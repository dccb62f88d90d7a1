/*
 * Shows a dialog that explains why the location is needed and leads to the phone's settings. The
 * lookup's state decides whether it is visible, and the buttons only call the lookup's actions, so
 * the dialog closes once that state changes and not by itself. It stays in the screen's tree all
 * the time, with visibility passed to the modal as a prop.
 */
import { useLingui } from "@lingui/react/macro";
import { Modal, View } from "react-native";
import { Button } from "#/src/design-system/button";
import { MavuIcon } from "#/src/design-system/icon";
import { IconButton } from "#/src/design-system/icon-button";
import { Text } from "#/src/design-system/text";
import { MavuThemeProvider, useTheme } from "#/src/design-system/theme";
import { ONBOARDING_FONT_CAPS, OnboardingPrimaryButton } from "../../kit";
import type { AddressStep } from "./use-onboarding-address-controller";

/** Shown if only the phone's settings can still allow the location, since Android doesn't ask the user any more. */
export function LocationModal({ lookup }: AddressStep) {
  const { t } = useLingui();
  // Read outside the modal and passed to a theme provider within it, so that the dialog has the
  // same colour scheme as the screen behind.
  const { colorScheme } = useTheme();
  // Dismissing has three ways in: the system's close request, such as Android's back button, the
  // icon at the top and the lower button. They share one action, so work added to it runs for all
  // three.
  const { onDismissLocationModal, onOpenLocationSettings } = lookup.actions;
  // The modal is transparent so that the half-black layer dims the screen instead of replacing it,
  // and on Android that layer also reaches under the status bar. The layer is a plain view without
  // a press handler, so a tap beside the dialog does not close it.
  return (
    <Modal
      visible={lookup.state.locationModalVisible}
      transparent
      animationType="fade"
      statusBarTranslucent
      onRequestClose={onDismissLocationModal}
    >
      <MavuThemeProvider preference={colorScheme}>
        <View accessibilityViewIsModal className="flex-1 items-center justify-center bg-black/50 px-5">
          <View className="w-full max-w-[320px] rounded-3xl border border-neutral-weakest bg-beige-weakest px-5 pt-2 pb-5">
            <IconButton
              variant="grey"
              accessibilityLabel={t`Dismiss`}
              accessibilityHint={t`Closes the location permission dialog.`}
              onPress={onDismissLocationModal}
              className="-mr-3 self-end"
              testID="onboarding.address.location-modal.close"
            >
              <MavuIcon name="x" size={24} className="text-icon-neutral-strong" />
            </IconButton>
            <View className="gap-2">
              <Text
                role="heading"
                variant="title3High"
                maxFontSize={ONBOARDING_FONT_CAPS.trustExitModalTitle}
                className="text-center text-neutral-strongest"
              >
                {t`Allow location access`}
              </Text>
              <Text
                variant="body2Normal"
                maxFontSize={ONBOARDING_FONT_CAPS.trustExitModalBody}
                className="text-center text-neutral-strong"
              >
                {t`Your location will only be used when placing emergency calls to 911.`}
              </Text>
            </View>
            <View className="gap-2 pt-6">
              <OnboardingPrimaryButton
                onPress={onOpenLocationSettings}
                testID="onboarding.address.location-modal.settings"
              >
                {t`Open Settings`}
              </OnboardingPrimaryButton>
              <Button
                variant="grey"
                size="lg"
                onPress={onDismissLocationModal}
                testID="onboarding.address.location-modal.dismiss"
              >
                <Text
                  variant="body2High"
                  maxFontSize={ONBOARDING_FONT_CAPS.trustExitModalCtaLabel}
                >{t`Dismiss`}</Text>
              </Button>
            </View>
          </View>
        </View>
      </MavuThemeProvider>
    </Modal>
  );
}
