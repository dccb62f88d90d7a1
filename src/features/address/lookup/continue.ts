/*
 * Carries out one press of Continue on a lookup. The press works from the state and options
 * captured in the moment, and reads the live lookup only where later changes matter: the request
 * counter, the submit flag and the apartment. Lookups go through one geocoding step, whose answer
 * is classified and then either stored for the user to see or turned into an error. The returned
 * value tells the caller whether to bring back suggestions for the typed text.
 */
import type { AddressLookup, AddressLookupMoment } from "./address-lookup";
import {
  type CompleteAddress,
  classifyAddressCandidate,
  completeAddressWithUserStreetNumber,
  formatAddressWithStreetNumber,
  isCompleteAddress,
  isSameStreetNumberCandidate,
  isValidStreetNumberCandidate,
  type UnfinishedAddress,
} from "./candidate";
import { isOutsideSelectedCountryError } from "./errors";
import type { AddressCandidate } from "./types";

type Geocoding =
  | { status: "answered"; address: AddressCandidate | null }
  | { status: "outside-country" }
  | { status: "failed"; error: unknown }
  | { status: "stale" };

/** Looks typed text up. Whatever the user does meanwhile makes the answer stale. */
async function geocode(
  lookup: AddressLookup,
  { options: { provider, countryCode } }: AddressLookupMoment,
  text: string,
): Promise<Geocoding> {
  // Raising the counter makes an earlier geocoding stale, and so does anything else that raises
  // it, such as invalidateInFlightRequests.
  lookup.manualAddressRequest += 1;
  const token = lookup.manualAddressRequest;
  lookup.send({ type: "manualResolution.started" });
  // A rejected promise becomes a result here, so callers branch on the status and need no try
  // block.
  const result = await provider.fetchAddressFromQuery(text, countryCode).then(
    (address): Geocoding => ({ status: "answered", address }),
    (error): Geocoding =>
      isOutsideSelectedCountryError(error) ? { status: "outside-country" } : { status: "failed", error },
  );
  // Checked before anything is sent, so that an overtaken answer can't report the end of work that
  // a newer request has under way.
  if (lookup.manualAddressRequest !== token) return { status: "stale" };
  lookup.send({ type: "manualResolution.finished" });
  return result;
}

type StreetNumberCompletion =
  { status: "completed"; address: AddressCandidate } | { status: "failed" } | { status: "stale" };

/**
 * Completes the chosen street with the number that the user typed. Where the service fails or answers with another
 * number, the typed number counts.
 */
async function completePartialAddressWithStreetNumber(
  lookup: AddressLookup,
  moment: AddressLookupMoment,
): Promise<StreetNumberCompletion> {
  const { state, derived, options } = moment;
  const { countryCode, messages, logger } = options;
  const fail = (submitError: string): StreetNumberCompletion => {
    lookup.send({ type: "submitError.set", submitError, kind: "lookup", showSupport: false });
    return { status: "failed" };
  };
  const failOutsideCountry = (): StreetNumberCompletion => {
    const submitError = messages.getOutsideSelectedCountryError(countryCode);
    lookup.send({ type: "submitError.set", submitError, kind: "outside-country" });
    return { status: "failed" };
  };

  const partial = state.resolvedAddress;
  // Continue comes here only with a partial address; the test for null also narrows the type for
  // the code below.
  if (!partial || !derived.hasPartialResolvedAddress) return { status: "failed" };
  const number = state.streetNumber.trim();
  if (!isValidStreetNumberCandidate(number)) return fail(messages.streetNumberRequired);

  const result = await geocode(lookup, moment, formatAddressWithStreetNumber(partial, number));
  // Returns without an error text, since the user has moved on.
  if (result.status === "stale") return result;
  if (result.status === "outside-country") return failOutsideCountry();
  // A failure is only logged. It counts below as an answer without an address, which leaves the
  // typed number to be joined to the chosen street.
  if (result.status === "failed") {
    logger.warn("[onboarding] street-number address geocode failed", { error: result.error });
  }

  const found = classifyAddressCandidate(result.status === "answered" ? result.address : null, countryCode);
  if (found.status === "outside-country") return failOutsideCountry();
  // Typed "12 b" and answered "12B", the service's address is taken. An answer without a number
  // gets the typed one. If 14 was typed and 12 comes back, the answer is dropped and the chosen
  // street is completed with 14.
  const confirmed =
    found.status === "complete" && isSameStreetNumberCandidate(number, found.address.streetNumber)
      ? found.address
      : found.status === "needs-street-number" && completeAddressWithUserStreetNumber(found.address, number);
  // This needs the chosen street's own postal code. Without one the result is undefined, and the
  // user reads that the number couldn't be verified.
  const address = confirmed || completeAddressWithUserStreetNumber(partial, number);
  return address ? { status: "completed", address } : fail(messages.streetNumberUnverified);
}

type ManualResolution =
  | { status: "resolved"; address: AddressCandidate | null }
  | { status: "outside-country" }
  | { status: "network" }
  | { status: "stale" };

async function resolveManualAddressForReview(
  lookup: AddressLookup,
  moment: AddressLookupMoment,
): Promise<ManualResolution> {
  // Uses the text as it was at the press, not what the field holds by now.
  const result = await geocode(lookup, moment, moment.state.query);
  if (result.status === "answered") return { status: "resolved", address: result.address };
  // Stale and outside-country results already have the shape that the caller expects.
  if (result.status !== "failed") return result;
  moment.options.logger.warn("[onboarding] manual address geocode failed", { error: result.error });
  return { status: "network" };
}

interface Continued {
  /** Whether suggestions for the typed text should be fetched again. */
  restoreAutocomplete: boolean;
}

const DONE: Continued = { restoreAutocomplete: false };
const BACK_TO_SEARCH: Continued = { restoreAutocomplete: true };

/** Asks for a missing street number, or shows why the address can't be submitted. */
function refuse(
  lookup: AddressLookup,
  { status, address }: UnfinishedAddress,
  { countryCode, messages }: AddressLookupMoment["options"],
): Continued {
  // The street is kept and only the number is asked for, so the typed text needs no new
  // suggestions.
  if (status === "needs-street-number") {
    lookup.send({ type: "address.partial", address });
    lookup.focusStreetNumberInputAfterPartialAddress();
    return DONE;
  }
  const isOutside = status === "outside-country";
  lookup.send({
    type: "submitError.set",
    submitError: isOutside ? messages.getOutsideSelectedCountryError(countryCode) : messages.manualUnverified,
    kind: isOutside ? "outside-country" : "lookup",
    clearResolvedAddress: true,
  });
  return BACK_TO_SEARCH;
}

async function submit(
  lookup: AddressLookup,
  address: CompleteAddress,
  { options }: AddressLookupMoment,
): Promise<Continued> {
  // Set before the first await. A second press with an older moment would not see the submit in
  // its derived state, but it does see this flag.
  lookup.submitInFlight = true;
  lookup.send({ type: "suggestions.clear" });
  try {
    // The user may have typed the apartment while a request ran.
    await options.submitAddress({ ...address, apt: lookup.state.apt });
    return DONE;
  } catch (error) {
    lookup.dismissInputs();
    options.logger.warn("[onboarding] address submit failed", { err: error });
    lookup.send({
      type: "submitError.set",
      submitError: options.getSubmitErrorMessage(error),
      showSupport: options.shouldShowSupportForSubmitError?.(error) ?? true,
    });
    return BACK_TO_SEARCH;
  } finally {
    // Runs after success and failure alike; otherwise one failed submit would block later presses.
    lookup.submitInFlight = false;
  }
}

/**
 * Each press does one step: it completes a street with its number, looks up the typed text, or submits a complete
 * address. So the user always sees the address found for a text before it is submitted.
 */
export async function continueAddressLookup(
  lookup: AddressLookup,
  moment: AddressLookupMoment,
): Promise<Continued> {
  const { state, derived, options } = moment;
  // Validity and busy state come from the moment, the submit flag from the live lookup.
  if (!derived.valid || derived.ctaBusy || lookup.submitInFlight) return DONE;
  // Both errors of the previous press are cleared before new work, so that an old message doesn't
  // stand beside a new result.
  lookup.send({ type: "error.set", error: null });
  lookup.send({ type: "submitError.set", submitError: null });

  // A partial address never falls through to the text lookup, even when completing it fails. A
  // completed one is stored and waits for the next press.
  if (derived.hasPartialResolvedAddress) {
    const completion = await completePartialAddressWithStreetNumber(lookup, moment);
    if (completion.status === "completed") {
      lookup.send({ type: "streetNumberVerification.succeeded", address: completion.address });
      lookup.focusAptInputAfterAddressResolution();
    }
    return DONE;
  }

  if (isCompleteAddress(state.resolvedAddress)) {
    // Completeness says nothing about the selected country, so a complete address can still be
    // refused as outside it.
    const known = classifyAddressCandidate(state.resolvedAddress, options.countryCode);
    return known.status === "complete"
      ? submit(lookup, known.address, moment)
      : refuse(lookup, known, options);
  }

  const resolution = await resolveManualAddressForReview(lookup, moment);
  if (resolution.status === "stale") return DONE;
  if (resolution.status === "network") {
    const { networkLookupFailed, autocompleteFailed } = options.messages;
    lookup.dismissInputs();
    // The fallback applies only when the network text is absent; an empty one would be used as it
    // is.
    lookup.send({ type: "error.set", error: networkLookupFailed ?? autocompleteFailed, kind: "network" });
    return BACK_TO_SEARCH;
  }
  // An outside-country result passes unchanged: it already fits what refuse takes, with no address
  // to show.
  const found =
    resolution.status === "resolved"
      ? classifyAddressCandidate(resolution.address, options.countryCode)
      : resolution;
  if (found.status !== "complete") return refuse(lookup, found, options);
  // Stored but not submitted. The focus moves to the apartment, and the next press submits.
  lookup.send({ type: "manualResolution.addressResolved", address: found.address });
  lookup.focusAptInputAfterAddressResolution();
  return DONE;
}
