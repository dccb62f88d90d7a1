/*
 * Renders the inputs of the emergency address form: street, street number and apartment, with the
 * error line and the row for the current location. The components are stateless and take the whole
 * editor, reading values from its state, calling its actions and attaching the refs in its meta so
 * that the controller can move the focus. The number, the apartment, the location row and the
 * error line render nothing until the state calls for them. Enter in a text field leads to the
 * same submit action as the update button.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { cn } from "#/src/design-system/cn";
import { MavuIcon } from "#/src/design-system/icon";
import { Input } from "#/src/design-system/input";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { StreetAddressInput } from "../street-address-input";
import type { EmergencyAddressEditor } from "./use-emergency-address-controller";

const MAX_FONT_SIZE = 32;

/**
 * Shared by the number and apartment fields and spread before their own props, so a field can
 * still override a value. Autocorrection is off because it could alter a house or unit number such
 * as "4B".
 */
const FIELD = {
  maxFontSize: MAX_FONT_SIZE,
  autoCorrect: false,
  spellCheck: false,
  returnKeyType: "done",
  /** Enter leaves the focus here: the controller moves it, once it knows where to. */
  submitBehavior: "submit",
} as const;

/**
 * Turns red for a lookup error as well as for a failed save. The italic style applies while the
 * value is empty, thus to the placeholder, and goes with the first letter.
 */
export const StreetField = ({ state, actions, meta }: EmergencyAddressEditor) => (
  <StreetAddressInput
    ref={meta.streetInputRef}
    state={state.error || state.saveError ? "error" : undefined}
    value={state.streetInputValue}
    onChangeText={actions.changeSearchQuery}
    textVariant={state.streetInputValue ? "body1" : "body1Italic"}
    maxFontSize={MAX_FONT_SIZE}
    onFocus={actions.focusSearchInput}
    onBlur={actions.blurSearchInput}
    onSubmit={actions.submitSearchInput}
    testID="settings.emergency-address.street"
  />
);

/**
 * One line serves both kinds of failure, and the lookup error wins where both are set. That
 * happens after a refused save: the controller records a save error and throws on, and the lookup
 * then reports its own message. The test ID tells which of the two is showing.
 */
export function ErrorLine({ state: { error, saveError } }: EmergencyAddressEditor) {
  if (!error && !saveError) return null;
  return (
    <Text
      variant="caption1Normal"
      accessibilityLiveRegion="polite"
      testID={error ? "settings.emergency-address.error" : "settings.emergency-address.save-error"}
      className="px-1 text-danger-stronger"
    >
      {error ?? saveError}
    </Text>
  );
}

/**
 * Disabled while a request for the location is running, so that a second tap can't start another
 * one. The same flag dims the row and is announced as busy to screen readers.
 */
export function CurrentLocationRow({ state, actions }: EmergencyAddressEditor) {
  const { t } = useLingui();
  if (!state.showCurrentLocation) return null;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={t`Use My Current Location`}
      accessibilityHint={t`Requests permission to use your current location for address entry.`}
      accessibilityState={{ busy: state.isRequestingLocation, disabled: state.isRequestingLocation }}
      disabled={state.isRequestingLocation}
      onPress={actions.useCurrentLocation}
      testID="settings.emergency-address.use-current-location"
      className={cn(
        "min-h-11 flex-row items-center gap-2 self-start px-1 active:opacity-60",
        state.isRequestingLocation && "opacity-60",
      )}
    >
      <MavuIcon
        name="send"
        size={20}
        className="text-icon-brand-strong"
        testID="settings.emergency-address.use-current-location.icon"
      />
      <Text variant="body2High" className="text-brand-strong">
        <Trans>Use My Current Location</Trans>
      </Text>
    </Pressable>
  );
}

/**
 * Appears once the chosen address has a street but still lacks something, as told by the
 * controller. The hint below gives way to an error, which is written out under the street field;
 * here the error only colours the border.
 */
export function StreetNumberField({ state, actions, meta }: EmergencyAddressEditor) {
  const { t } = useLingui();
  // Leaving the field out also leaves its ref empty, so it can take the focus only after it has
  // been rendered.
  if (!state.showStreetNumber) return null;
  return (
    <View className="gap-1">
      <Input radius="xl" borderTone="neutral" state={state.error ? "error" : undefined}>
        <Input.Text
          {...FIELD}
          ref={meta.streetNumberInputRef}
          value={state.streetNumber}
          onChangeText={actions.changeStreetNumber}
          placeholder={t`Street number`}
          keyboardType="numbers-and-punctuation"
          onFocus={actions.focusStreetNumberInput}
          onBlur={actions.blurStreetNumberInput}
          onSubmitEditing={actions.submitSearchInput}
          accessibilityLabel={t`Street number`}
          accessibilityHint={t`Enter the house number for the selected street address.`}
          testID="settings.emergency-address.street-number"
        />
      </Input>
      {state.error ? null : (
        <Text variant="caption1Normal" className="px-1 text-neutral-strong">
          {state.partialAddressHint}
        </Text>
      )}
    </View>
  );
}

/**
 * Optional, so it has no error state of its own. What is typed here is kept as it is and trimmed
 * only when the address is turned into a request: " 4B " is sent as "4B".
 */
export function AptField({ state, actions, meta }: EmergencyAddressEditor) {
  const { t } = useLingui();
  if (!state.showApt) return null;
  return (
    <Input radius="xl" borderTone="neutral">
      <Input.Text
        {...FIELD}
        ref={meta.aptInputRef}
        value={state.apt}
        onChangeText={actions.changeApt}
        placeholder={t`Apartment number (optional)`}
        onFocus={actions.focusAptInput}
        onBlur={actions.blurAptInput}
        onSubmitEditing={actions.submitSearchInput}
        accessibilityLabel={t`Apartment or unit`}
        accessibilityHint={t`Optional apartment, suite, or unit number.`}
        testID="settings.emergency-address.apt"
      />
    </Input>
  );
}
