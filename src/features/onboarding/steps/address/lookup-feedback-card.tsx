/*
 * Turns the lookup's current error into the card under the fields. getLookupFeedback picks the
 * error, the country code shapes the text of one kind, and the links call the lookup's support and
 * retry actions. Without feedback nothing is rendered.
 */
import { useLingui } from "@lingui/react/macro";
import type { FeedbackLink } from "./compose-feedback";
import { AddressLookupFeedbackCard } from "./feedback-card";
import { getLookupFeedback, type LookupFeedback } from "./lookup-feedback";
import type { AddressStep } from "./use-onboarding-address-controller";

function useTexts() {
  const { t } = useLingui();
  return ({ kind, message }: LookupFeedback, countryCode: string) => {
    if (kind === "network") return { title: t`No internet connection.`, message };
    // Other kinds get no title here, so composeFeedback may take the first sentence as one.
    if (kind !== "outside-country") return { message };
    // The code is compared and shown in capitals: "us" selects the U.S. wording, and "ca" ends the
    // message with "CA".
    const selectedCountry = countryCode.toUpperCase();
    return selectedCountry === "US"
      ? { title: t`We noticed you're outside the U.S`, message: t`Please provide a valid U.S address` }
      : {
          title: t`We noticed this address is outside your selected country`,
          message: t`Please provide a valid address in ${selectedCountry}`,
        };
  };
}

/** Says why no address was found, and what the user can do. */
export function LookupFeedbackCard({ lookup, countryCode }: AddressStep) {
  const { t } = useLingui();
  const getTexts = useTexts();
  const feedback = getLookupFeedback(lookup);
  if (!feedback) return null;
  const contact: FeedbackLink = {
    label: t`contact us.`,
    onPress: lookup.actions.onContactSupport,
    accessibilityHint: t`Opens a new support message`,
    testID: "onboarding.address.support",
  };
  const retry: FeedbackLink = {
    label: t`try again.`,
    onPress: lookup.actions.onRetryNetworkLookup,
    accessibilityHint: t`Retries address lookup.`,
    testID: "onboarding.address.retry",
  };
  // A network error may carry both links, and composeFeedback then uses the retry link and leaves
  // out the support one.
  return (
    <AddressLookupFeedbackCard
      {...getTexts(feedback, countryCode)}
      action={feedback.offersSupport ? contact : undefined}
      inlineAction={feedback.kind === "network" ? retry : undefined}
      testID="onboarding.address.lookup-feedback"
    />
  );
}
