/*
 * Turns the phone's position into a short list of nearby addresses. The steps run in order:
 * permission, position, country check, then the provider; the first that fails sends one message
 * or opens the location modal. Each wait is followed by a check that the search is still the
 * current one, because a newer search or a cancellation raises the shared counter. Errors thrown
 * on the way are turned into messages in one place.
 */
import { isAllowed } from "#/src/services/permissions";
import type { AddressLookup } from "./address-lookup";
import { normalizeCountryCode } from "./candidate";
import { isOutsideSelectedCountryError } from "./errors";
import type { AddressLookupMessages, AddressLookupOptions, LookupPosition } from "./options";

const MOST_NEARBY_ADDRESSES = 3;

/**
 * A country missing on either side doesn't count as elsewhere: a position without a code passes,
 * while "CA" against "US" is stopped.
 */
function isElsewhere(position: LookupPosition, selectedCountry: string): boolean {
  const [found, selected] = [position.countryCode, selectedCountry].map(normalizeCountryCode);
  return found !== undefined && selected !== undefined && found !== selected;
}

/** Why no position was found, although the user has allowed the location. */
export const getNoPositionError = (permission: string, messages: AddressLookupMessages): string =>
  permission === "limited" ? messages.currentLocationApproximate : messages.currentLocationUnavailable;

async function findNearbyAddresses(
  lookup: AddressLookup,
  options: AddressLookupOptions,
  isCurrent: () => boolean,
): Promise<void> {
  const { countryCode, location, messages, provider, skipCurrentLocationCountryCheck } = options;

  const status = await location.requestPermission();
  if (!isCurrent()) return;
  // Handled before the general refusal below, since these two statuses open the modal instead of
  // showing an error text.
  if (status === "blocked" || status === "unavailable") {
    return lookup.send({ type: "locationModal.visible", visible: true });
  }
  if (!isAllowed(status)) {
    return lookup.send({ type: "error.set", error: messages.currentLocationDenied });
  }

  const position = await location.getCurrentLocation();
  if (!isCurrent()) return;
  // The status is passed on because a "limited" permission gets a text of its own.
  if (!position) return lookup.send({ type: "error.set", error: getNoPositionError(status, messages) });
  if (!skipCurrentLocationCountryCheck && isElsewhere(position, countryCode)) {
    const error = messages.getOutsideSelectedCountryError(countryCode);
    return lookup.send({ type: "error.set", error, kind: "outside-country" });
  }

  // When the country check is skipped, the provider gets no country either, so that addresses
  // abroad can be found.
  const found = await provider.fetchAddressSuggestionsFromCoordinates(
    position.latitude,
    position.longitude,
    skipCurrentLocationCountryCheck ? undefined : countryCode,
  );
  if (!isCurrent()) return;
  if (found.length === 0) {
    return lookup.send({ type: "error.set", error: messages.currentLocationNoAddress });
  }
  // Sent ahead of the rows, with an empty query, so that the nearby rows are the last thing set.
  lookup.send({ type: "suggestion.selected", query: "" });
  // The provider lists the best first, so the cut keeps the best three; a shorter list stays
  // whole.
  const suggestions = found.slice(0, MOST_NEARBY_ADDRESSES);
  lookup.send({ type: "suggestions.set", suggestionState: { mode: "nearby", suggestions } });
}

function reportFailure(lookup: AddressLookup, options: AddressLookupOptions, error: unknown): void {
  const { countryCode, logger, messages, skipCurrentLocationCountryCheck } = options;
  if (!isOutsideSelectedCountryError(error)) {
    logger.warn("[onboarding] current location lookup failed", { error });
    lookup.send({ type: "error.set", error: messages.currentLocationFailed, kind: "network" });
  } else if (skipCurrentLocationCountryCheck) {
    // With the country check off, a message about the selected country would make no sense, so the
    // user reads that no address was found.
    lookup.send({ type: "error.set", error: messages.currentLocationNoAddress });
  } else {
    const text = messages.getOutsideSelectedCountryError(countryCode);
    lookup.send({ type: "error.set", error: text, kind: "outside-country" });
  }
}

/** Offers the addresses around the phone. A search that a newer one has replaced changes nothing more. */
export async function resolveCurrentLocationSuggestions(lookup: AddressLookup): Promise<void> {
  // Read once, so that options replaced during the search don't mix with those it began with.
  const { options } = lookup;
  lookup.locationRequest += 1;
  const token = lookup.locationRequest;
  const isCurrent = () => lookup.locationRequest === token;
  lookup.send({ type: "currentLocation.started" });
  try {
    await findNearbyAddresses(lookup, options, isCurrent);
  } catch (error) {
    // A replaced search stays silent about its failure, too, and doesn't even log it.
    if (isCurrent()) reportFailure(lookup, options, error);
  }
  // Reached after the early returns and after errors as well. A cancelled search skips it, because
  // the cancellation has sent this event itself.
  if (isCurrent()) lookup.send({ type: "currentLocation.finished" });
}
