/*
 * Holds the two fields that can follow the street: the house number and the apartment. Each reads
 * its value and its visibility from the lookup, reports typing back to it, and takes its ref and
 * focus handlers from the step, so neither keeps state of its own. Both share one submit handler
 * for the keyboard's done key.
 */
import { useLingui } from "@lingui/react/macro";
import { Text } from "#/src/design-system/text";
import { ONBOARDING_FONT_CAPS, OnboardingFieldFeedback, OnboardingInput } from "../../kit";
import { FieldLabel, LateSection, PLAIN_TEXT } from "./field-parts";
import { getFieldErrors } from "./lookup-feedback";
import type { AddressStep } from "./use-onboarding-address-controller";

/** Shown if the chosen address has a street, but no house number. */
export function StreetNumberField({ lookup, fields, streetNumberFocus, onSubmitEditing }: AddressStep) {
  const { t } = useLingui();
  const { state, derived, actions } = lookup;
  // This error colours the input and hides the hint, but the text under the field comes from
  // getFieldErrors. With a submit error of kind "lookup" that text is null, because the feedback
  // card is the place for it, and the input is still marked. Using one value for both would either
  // show the message twice or lose the mark.
  const { streetNumberRecoveryError: error } = derived;
  if (!derived.hasPartialResolvedAddress) return null;
  // The hint and the error exclude each other, so the user reads either what to add or what went
  // wrong.
  return (
    <LateSection testID="onboarding.address.street-number-section">
      <FieldLabel>{t`Street number`}</FieldLabel>
      <OnboardingFieldFeedback
        error={getFieldErrors(lookup).streetNumber}
        feedbackError={error}
        errorTestID="onboarding.address.street-number-error"
      >
        <OnboardingInput radius="2xl" state={error ? "error" : undefined}>
          <OnboardingInput.Text
            {...PLAIN_TEXT}
            {...streetNumberFocus}
            ref={fields.streetNumber}
            value={state.streetNumber}
            onChangeText={actions.onChangeStreetNumber}
            onSubmitEditing={onSubmitEditing}
            keyboardType="numbers-and-punctuation"
            placeholder={t`House number`}
            accessibilityLabel={t`Street number`}
            accessibilityHint={t`Enter the house number for the selected street address.`}
            testID="onboarding.address.street-number"
          />
        </OnboardingInput>
      </OnboardingFieldFeedback>
      {error ? null : (
        <Text
          variant="caption1Normal"
          maxFontSize={ONBOARDING_FONT_CAPS.inlineError}
          accessibilityLiveRegion="polite"
          className="text-neutral-strong"
          testID="onboarding.address.street-number-hint"
        >
          {derived.partialAddressHint}
        </Text>
      )}
    </LateSection>
  );
}

/**
 * The apartment is optional, so the field shows no error and says so in its placeholder.
 */
export function AptField({ lookup, fields, aptFocus, onSubmitEditing }: AddressStep) {
  const { t } = useLingui();
  const { state, derived, actions } = lookup;
  // Leaving the tree hides only the input. Its text is in the lookup's state, not in this
  // component.
  if (!derived.showApt) return null;
  return (
    <LateSection>
      <FieldLabel>{t`Apartment Number`}</FieldLabel>
      <OnboardingInput radius="2xl">
        <OnboardingInput.Text
          {...PLAIN_TEXT}
          {...aptFocus}
          ref={fields.apt}
          value={state.apt}
          onChangeText={actions.onChangeApt}
          onSubmitEditing={onSubmitEditing}
          placeholder={t`(optional)`}
          accessibilityLabel={t`Apartment or unit`}
          accessibilityHint={t`Optional apartment, suite, or unit number.`}
          testID="onboarding.address.apt"
        />
      </OnboardingInput>
    </LateSection>
  );
}
