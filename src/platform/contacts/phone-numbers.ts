import type { CountryCode, PhoneNumber } from "libphonenumber-js/max";

/** Loaded at the first number, not at start-up: the rules of all countries take a while to read. */
const library = () => require("libphonenumber-js/max") as typeof import("libphonenumber-js/max");

const countryOf = (region: string) => (region.toUpperCase() || "US") as CountryCode;

/** The same numbers are asked for again and again, and reading one takes a while. */
const known = new Map<string, PhoneNumber | undefined>();
const MOST_KNOWN = 20_000;

/** The text as a whole must be a number: a name or an id with digits in it is none. */
function parse(number: string, region: string): PhoneNumber | undefined {
  const key = `${region} ${number}`;
  if (!known.has(key)) {
    if (known.size === MOST_KNOWN) known.clear();
    const country = countryOf(region);
    known.set(key, library().parsePhoneNumberFromString(number, { defaultCountry: country, extract: false }));
  }
  return known.get(key);
}

/** 988, the crisis line, is a complete number that the library doesn't know. */
const isCrisisLine = (phone: PhoneNumber, region: string) =>
  phone.nationalNumber === "988" && ["US", "CA", "PR", "VI", "GU", "AS", "MP"].includes(countryOf(region));

/** A complete North American number, as in most address books: it can be read without the slow library. */
const NORTH_AMERICAN = /^(\+?1)?[ .-]?\(?([2-9]\d\d)\)?[ .-]{0,2}([2-9]\d\d)[ .-]?(\d{4})$/;

export const formatE164 = (number: string, region: string) => readNumber(number, region)?.e164 ?? null;

/** The E.164 form and the calling code in one step, which is faster for many numbers. */
export function readNumber(
  number: string,
  region: string,
): { e164: string; callingCode: string } | undefined {
  const [, prefix, ...digits] = NORTH_AMERICAN.exec(number) ?? [];
  if (prefix === "+1" || (digits.length > 0 && countryOf(region) === "US"))
    return { e164: `+1${digits.join("")}`, callingCode: "1" };
  const phone = parse(number, region);
  return phone && { e164: phone.number, callingCode: phone.countryCallingCode };
}

export const formatNational = (number: string, region: string) =>
  parse(number, region)?.formatNational() ?? number;

export const formatInternational = (number: string, region: string) =>
  parse(number, region)?.formatInternational() ?? number;

/** As people of that region write the number: with the calling code only when it is a foreign one. */
export function formatForDisplay(number: string, region: string): string {
  const phone = parse(number, region);
  if (!phone) return number;
  return phone.countryCallingCode === callingCodeOf(region)
    ? phone.formatNational()
    : phone.formatInternational();
}

function callingCodeOf(region: string): string | undefined {
  const country = countryOf(region);
  const { isSupportedCountry, getCountryCallingCode } = library();
  return isSupportedCountry(country) ? getCountryCallingCode(country) : undefined;
}

export function isValid(number: string, region: string): boolean {
  const phone = parse(number, region);
  return phone !== undefined && (phone.isValid() || isCrisisLine(phone, region));
}

export const getRegionCode = (number: string, region: string): string | null =>
  parse(number, region)?.country ?? null;

export function getCountryCode(number: string, region: string): string | null {
  const { AsYouType } = library();
  const typed = new AsYouType(countryOf(region));
  typed.input(number);
  return typed.getCallingCode() ?? callingCodeOf(region) ?? null;
}

const dialable = (text: string) => text.replace(/[^\d+*#]/g, "");

export function formatAsYouType(text: string, region: string): string {
  // Three digits may be a whole number, such as 911: they are no area code yet.
  if (/^\d{1,3}$/.test(text)) return text;
  const { AsYouType } = library();
  const formatted = new AsYouType(countryOf(region)).input(text);
  // Service codes such as *67 are no numbers: the formatter would drop their signs.
  return dialable(formatted) === dialable(text) ? formatted : text;
}
