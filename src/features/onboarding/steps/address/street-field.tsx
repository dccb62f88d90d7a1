import { useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import { MavuIcon } from "#/src/design-system/icon";
import { Pressable } from "#/src/design-system/pressable";
import { Text } from "#/src/design-system/text";
import { useTheme } from "#/src/design-system/theme";
import { ONBOARDING_FONT_CAPS, OnboardingFieldFeedback, OnboardingInput, OnboardingScreen } from "../../kit";
import { FieldLabel, PLAIN_TEXT } from "./field-parts";
import { getFieldErrors } from "./lookup-feedback";
import type { AddressStep } from "./use-onboarding-address-controller";

/** The field in which the user searches for the address. It then shows the chosen address in one line. */
export function StreetField(step: AddressStep) {
  const { t } = useLingui();
  const { lookup, layout } = step;
  const { state, derived, actions } = lookup;
  const hasError = derived.inlineSubmitError !== null || layout.isStreetMissing;
  return (
    <View className="gap-2">
      <FieldLabel>{t`Street Address`}</FieldLabel>
      <OnboardingScreen.InputAnchor>
        <OnboardingFieldFeedback
          error={getFieldErrors(lookup).street}
          feedbackError={state.submitError}
          errorAction={
            derived.showSupportCta
              ? {
                  label: t`Contact support`,
                  onPress: actions.onContactSupport,
                  accessibilityHint: t`Opens a new support message`,
                  testID: "onboarding.address.support",
                }
              : undefined
          }
          errorClassName="pt-3"
          errorTestID="onboarding.address.submit-error"
        >
          <OnboardingInput radius="2xl" state={hasError ? "error" : undefined}>
            {layout.isStreetSelected ? <SelectedStreet {...step} /> : <StreetSearch {...step} />}
          </OnboardingInput>
        </OnboardingFieldFeedback>
      </OnboardingScreen.InputAnchor>
    </View>
  );
}

function StreetSearch({ lookup, layout, fields, streetFocus, focusStreet, onSubmitEditing }: AddressStep) {
  const { t } = useLingui();
  const { text } = useTheme().tokens.colors;
  const { state, actions } = lookup;
  return (
    <>
      <Pressable
        accessible={false}
        aria-hidden
        importantForAccessibility="no-hide-descendants"
        tabIndex={-1}
        onPress={focusStreet}
        className="ml-2 size-10 items-center justify-center rounded-full"
        testID="onboarding.address.input.search-icon-touch-target"
      >
        <MavuIcon
          name="search"
          size={20}
          className="text-icon-neutral-strong"
          testID="onboarding.address.input.search-icon"
        />
      </Pressable>
      <OnboardingInput.Text
        {...PLAIN_TEXT}
        ref={fields.street}
        value={state.query}
        onChangeText={actions.onChangeQuery}
        {...streetFocus}
        onPressIn={actions.onStreetInputFocus}
        onSubmitEditing={onSubmitEditing}
        placeholder={t`Start typing your address...`}
        clearable
        clearAccessibilityLabel={t`Clear street address`}
        textVariant={layout.isStreetDimmed ? "body1Italic" : undefined}
        accessibilityLabel={layout.isStreetMissing ? t`Street address, required` : t`Street address`}
        accessibilityHint={
          layout.isStreetMissing
            ? t`Street address is required before continuing.`
            : t`Type your street address; suggestions appear below.`
        }
        testID="onboarding.address.input"
        className="pl-1"
        style={layout.isStreetDimmed && { color: text.neutral.weak }}
      />
    </>
  );
}

function SelectedStreet({ selectedStreet, editStreet }: AddressStep) {
  const { t } = useLingui();
  return (
    <>
      <Pressable
        role="button"
        accessibilityLabel={t`Street address`}
        accessibilityHint={t`Selected street address. Tap to edit or clear to search again.`}
        accessibilityValue={{ text: selectedStreet }}
        onPress={() => editStreet(selectedStreet)}
        className="min-h-[57px] min-w-0 flex-1 justify-center rounded-2xl px-4"
        testID="onboarding.address.input"
      >
        <Text
          variant="body1Normal"
          numberOfLines={1}
          ellipsizeMode="tail"
          maxFontSize={ONBOARDING_FONT_CAPS.inputFieldText}
          className="text-neutral-strongest"
        >
          {selectedStreet}
        </Text>
      </Pressable>
      <Pressable
        role="button"
        accessibilityLabel={t`Clear street address`}
        accessibilityHint={t`Clears the selected street address.`}
        hitSlop={8}
        onPress={() => editStreet("")}
        className="mr-2 size-10 items-center justify-center rounded-full active:opacity-60"
      >
        <MavuIcon name="clear-circle" size={20} className="text-icon-neutral-stronger" />
      </Pressable>
    </>
  );
}
