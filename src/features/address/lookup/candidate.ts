/*
 * Decides how far an address can be used, and builds the texts shown or looked up for it.
 * Classification checks the country first, then completeness, then whether the house number alone
 * stands in the way. The functions are pure: completing an address returns a new object and leaves
 * the given one as it was. The type guards let callers pass on a complete address without checking
 * its fields again.
 */
import type { AddressCandidate } from "./types";

/**
 * Counted in UTF-16 units after trimming.
 */
const LONGEST_STREET_NUMBER = 20;

type Optional<T> = T | null | undefined;

/** A complete address, every part of it known. */
export type CompleteAddress = AddressCandidate & Required<Omit<AddressCandidate, "apt">>;

export const hasText = (text: Optional<string>): text is string => !!text?.trim();

/**
 * Zero is a valid coordinate, so this can't be a test for truthiness. NaN, infinities and numbers
 * held as text fail.
 */
export const hasCoordinate = (value: unknown): value is number => Number.isFinite(value);

/** The parts that have text, as they are. */
export const joinTexts = (parts: Optional<string>[], separator: string) =>
  parts.filter(hasText).join(separator);

/**
 * A blank code becomes undefined, so that callers have one value for "unknown".
 */
export const normalizeCountryCode = (code: Optional<string>): string | undefined =>
  code?.trim().toUpperCase() || undefined;

function isAddressInCountry(address: AddressCandidate, selectedCountry: Optional<string>): boolean {
  const selected = normalizeCountryCode(selectedCountry);
  return selected !== undefined && selected === normalizeCountryCode(address.country);
}

const isCountryUnknown = (address: AddressCandidate) => normalizeCountryCode(address.country) === undefined;

/**
 * Leaves out the street number and the postal code, since the checks built on this one differ in
 * just those two.
 */
const isLocatedStreet = ({
  formatted,
  streetName,
  city,
  state,
  country,
  latitude,
  longitude,
}: AddressCandidate) =>
  [formatted, streetName, city, state, country].every(hasText) &&
  hasCoordinate(latitude) &&
  hasCoordinate(longitude);

export const isCompleteAddress = (address: Optional<AddressCandidate>): address is CompleteAddress =>
  !!address && isLocatedStreet(address) && hasText(address.streetNumber) && hasText(address.zip);

/** Only the house number is missing; the postal code may be, too. */
export const isStreetNumberRecoverableAddress = (
  address: Optional<AddressCandidate>,
): address is AddressCandidate => !!address && isLocatedStreet(address) && !hasText(address.streetNumber);

/** An address that can't be submitted as it is. */
export type UnfinishedAddress =
  | { status: "needs-street-number"; address: AddressCandidate }
  | { status: "outside-country" | "unverified"; address?: AddressCandidate };

type ClassifiedAddress = { status: "complete"; address: CompleteAddress } | UnfinishedAddress;
export type AddressCandidateStatus = ClassifiedAddress["status"];

/**
 * A "complete" result implies the selected country: a known country that differs is turned away
 * first, and an unknown one fails the completeness check.
 */
export function classifyAddressCandidate(
  address: Optional<AddressCandidate>,
  selectedCountry: Optional<string>,
): ClassifiedAddress {
  if (!address) return { status: "unverified" };
  // An unknown country isn't called outside; such an address ends as "unverified". With no country
  // selected, a known country counts as outside.
  if (!isCountryUnknown(address) && !isAddressInCountry(address, selectedCountry)) {
    return { status: "outside-country", address };
  }
  if (isCompleteAddress(address)) return { status: "complete", address };
  return {
    status: isStreetNumberRecoverableAddress(address) ? "needs-street-number" : "unverified",
    address,
  };
}

export function normalizeStreetNumberCandidate(text: string): string | undefined {
  const number = text.trim();
  // One ASCII digit is enough, so "12 b" passes and "Twelve" doesn't. Line breaks left after
  // trimming stand inside the text and are refused.
  const valid = number.length <= LONGEST_STREET_NUMBER && /[0-9]/.test(number) && !/[\r\n]/.test(number);
  return valid ? number : undefined;
}

export const isValidStreetNumberCandidate = (text: string) =>
  normalizeStreetNumberCandidate(text) !== undefined;

/** "12 b" and "12B" are one house. */
export function isSameStreetNumberCandidate(first: string, second: Optional<string>): boolean {
  const [one, other] = [first, second ?? ""].map((text) =>
    normalizeStreetNumberCandidate(text)?.replace(/\s/g, "").toUpperCase(),
  );
  // Two unusable texts both give undefined, and without the first test they would count as one
  // house.
  return one !== undefined && one === other;
}

const localityOf = ({ city, state }: AddressCandidate) => joinTexts([city, state], ", ");

/** "Springfield, IL 62701, US", after what stands before it. */
export const joinWithLocality = (street: Optional<string>, address: AddressCandidate) =>
  joinTexts([street, joinTexts([localityOf(address), address.zip], " "), address.country], ", ");

export const formatAddressWithStreetNumber = (address: AddressCandidate, typedNumber: string) =>
  joinWithLocality(joinTexts([typedNumber.trim(), address.streetName], " "), address);

/**
 * Returns undefined for an unusable number, for an address that already has one, and for an
 * address without a postal code.
 */
export function completeAddressWithUserStreetNumber(
  address: AddressCandidate,
  typedNumber: string,
): CompleteAddress | undefined {
  const streetNumber = normalizeStreetNumberCandidate(typedNumber);
  if (!streetNumber || !isStreetNumberRecoverableAddress(address)) return undefined;
  const formatted = formatAddressWithStreetNumber(address, streetNumber);
  const completed: AddressCandidate = { ...address, streetNumber, formatted };
  // The street check before this allows a missing postal code, so completeness must be tested
  // again here.
  return isCompleteAddress(completed) ? completed : undefined;
}

/** "12 Main St, Springfield, IL". */
export function formatSelectedStreetDisplay(address: AddressCandidate): string {
  const street = joinTexts([address.streetNumber, address.streetName], " ");
  // An empty locality is dropped along with its separator: a lone "Main St" gets no trailing
  // comma.
  if (street) return joinTexts([street, localityOf(address)], ", ");
  return hasText(address.formatted) ? address.formatted : "";
}
