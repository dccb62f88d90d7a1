/*
 * Lays out the onboarding step that asks for the home address. One controller hook supplies the
 * lookup state, the layout decisions and the handlers, and its whole result is spread into the
 * fields, the location link, the results and the modal, so they all act on the same lookup. Fields
 * and results sit together in the scrolling area, while the button and the modal are placed
 * outside it. The button hands over to the lookup's continue action, which is reachable only with
 * a valid address.
 */
import { Trans, useLingui } from "@lingui/react/macro";
import { View } from "react-native";
import Animated, { FadeOut } from "react-native-reanimated";
import { InlineLink } from "#/src/design-system/inline-link";
import { Text } from "#/src/design-system/text";
import { AddressSuggestionList, AutocompleteNote } from "#/src/features/address";
import { EXTERNAL_URLS, openWebView } from "#/src/foundation/external-links";
import { ONBOARDING_FONT_CAPS, OnboardingScreen } from "../../kit";
import { COLUMN_TRANSITION } from "./column-transition";
import { CurrentLocationLink } from "./current-location-link";
import { FieldArea } from "./field-area";
import { AptField, StreetNumberField } from "./late-fields";
import { LocationModal } from "./location-modal";
import { LookupFeedbackCard } from "./lookup-feedback-card";
import { StreetField } from "./street-field";
import { type AddressStep, useOnboardingAddressController } from "./use-onboarding-address-controller";

/**
 * Plays when the measured height drops to 0 and the list is taken out of the tree.
 */
const LIST_EXIT = FadeOut.duration(150);

function AddressReason() {
  const { t } = useLingui();
  const learnMore = () => openWebView(EXTERNAL_URLS.addressHelp, { title: t`Home Address information` });
  // Spread on both the paragraph and the link inside it, so that the link keeps the sentence's
  // variant and font cap.
  const text = {
    variant: "ppmoriBody2Normal",
    maxFontSize: ONBOARDING_FONT_CAPS.addressScreenSubtitle,
  } as const;
  return (
    <Text {...text} className="text-neutral-strong">
      <Trans>
        Having an accurate address on file is crucial for emergency calls.{" "}
        <InlineLink {...text} onPress={learnMore} className="text-neutral-strongest underline">
          Learn more
        </InlineLink>
      </Trans>
    </Text>
  );
}

/** Asks for the home address, which tells 911 where to send help. */
export function AddressScreen() {
  const { t } = useLingui();
  const step = useOnboardingAddressController();
  // A compact layout moves the title into the top bar and drops the reason with its help link. A
  // hidden footer removes the button, so the body then keeps clear of the keyboard rather than the
  // dock.
  const { lookup, layout } = step;
  return (
    <OnboardingScreen.AddressLookup
      title={t`What is your home address?`}
      titleVariant={layout.isCompact ? "compact" : "default"}
      titlePlacement={layout.isCompact ? "topBar" : "body"}
      subtitle={layout.isCompact ? undefined : <AddressReason />}
      compactLookup={layout.isCompact}
      keyboardAwareBodyClearance={layout.isFooterHidden ? "keyboard" : "dock"}
      onBack={step.onBack}
      testID="onboarding.address"
    >
      <FieldArea>
        <Animated.View layout={COLUMN_TRANSITION} className="gap-3">
          <StreetField {...step} />
          <CurrentLocationLink {...step} />
          <StreetNumberField {...step} />
          <AptField {...step} />
        </Animated.View>
        <Results {...step} />
        <AutocompleteNote />
      </FieldArea>
      {layout.isFooterHidden ? null : (
        <OnboardingScreen.PrimaryCta
          labelRole="address"
          disabled={!lookup.derived.valid || lookup.derived.ctaBusy}
          loading={lookup.derived.ctaBusy}
          onPress={lookup.actions.onContinue}
          testID="onboarding.address.continue"
        >
          {t`Continue`}
        </OnboardingScreen.PrimaryCta>
      )}
      <LocationModal {...step} />
    </OnboardingScreen.AddressLookup>
  );
}

/** The suggestions of the search, or an error. */
function Results(step: AddressStep) {
  // The ref and the layout handler belong to the outer view, which is rendered even at a height of
  // 0. If they moved to the inner one, nothing could be measured while the list is gone.
  const { lookup, layout, list, measureList } = step;
  const { suggestionState } = lookup.state;
  // The card comes before the list and renders nothing without feedback, so the list moves up when
  // an error clears.
  return (
    <Animated.View layout={COLUMN_TRANSITION} className="pt-3">
      <LookupFeedbackCard {...step} />
      <View ref={list} onLayout={measureList}>
        {layout.listHeight === 0 ? null : (
          <Animated.View exiting={LIST_EXIT}>
            <AddressSuggestionList
              suggestions={suggestionState.suggestions}
              mode={suggestionState.mode}
              maxHeight={layout.listHeight}
              noResultsValue={layout.noResultsValue}
              selectedPlaceId={lookup.highlightedPlaceId}
              onSelect={lookup.actions.onSelectSuggestion}
              onEnterManually={lookup.actions.onEnterManually}
              onContactSupport={lookup.actions.onContactSupport}
              testID="onboarding.address.suggestion"
            />
          </Animated.View>
        )}
      </View>
    </Animated.View>
  );
}
