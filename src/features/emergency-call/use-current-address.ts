import { useRef, useState } from "react";
import { withTimeout } from "#/packages/core/with-timeout";
import {
  type AddressCandidate,
  type AddressLookupLocation,
  type AddressLookupMessages,
  fetchAddressFromCoordinatesWithTimeout,
  getNoPositionError,
  isOutsideSelectedCountryError,
} from "#/src/features/address";
import type { Logger } from "#/src/foundation/logger";
import { isAllowed } from "#/src/services/permissions";

/** Long, because a phone that was off or indoors is slow to find its position. The user can call meanwhile. */
const LOOKUP_TIMEOUT_MS = 60_000;

interface CurrentAddressOptions {
  countryCode: string;
  location: AddressLookupLocation;
  messages: AddressLookupMessages;
  logger: Logger;
  onFound: (address: AddressCandidate) => void;
}

type Answer = { address: AddressCandidate } | { error: string } | { isHelpNeeded: true };

async function locate(
  { countryCode, location, messages }: CurrentAddressOptions,
  permission: string,
): Promise<Answer> {
  const position = await location.getCurrentLocation();
  if (!position) return { error: getNoPositionError(permission, messages) };
  const { latitude, longitude } = position;
  const address = await fetchAddressFromCoordinatesWithTimeout(latitude, longitude, countryCode);
  return address ? { address } : { error: messages.currentLocationNoAddress };
}

async function findCurrentAddress(options: CurrentAddressOptions): Promise<Answer> {
  const { countryCode, location, messages, logger } = options;
  try {
    const status = await location.requestPermission();
    if (status === "blocked" || status === "unavailable") return { isHelpNeeded: true };
    if (!isAllowed(status)) return { error: messages.currentLocationDenied };
    return await withTimeout(
      locate(options, status),
      LOOKUP_TIMEOUT_MS,
      "current location not found in time",
    );
  } catch (err) {
    if (isOutsideSelectedCountryError(err)) {
      return { error: messages.getOutsideSelectedCountryError(countryCode) };
    }
    logger.warn("[emergency-location] current location lookup failed", { err });
    return { error: messages.currentLocationFailed };
  }
}

/** The address where the phone is. An answer that comes after `reset` is dropped: the user has decided since. */
export function useCurrentAddress(options: CurrentAddressOptions) {
  const [isRequesting, setRequesting] = useState(false);
  const [isHelpVisible, setHelpVisible] = useState(false);
  const [error, setError] = useState<string | null>(null);
  const latestRequest = useRef(0);

  const reset = () => {
    latestRequest.current += 1;
    setRequesting(false);
    setHelpVisible(false);
    setError(null);
  };

  const find = async () => {
    reset();
    const request = latestRequest.current;
    setRequesting(true);
    const answer = await findCurrentAddress(options);
    if (request !== latestRequest.current) return;
    setRequesting(false);
    if ("address" in answer) options.onFound(answer.address);
    else if ("error" in answer) setError(answer.error);
    else setHelpVisible(true);
  };

  return { isRequesting, isHelpVisible, error, find, reset, hideHelp: () => setHelpVisible(false) };
}
