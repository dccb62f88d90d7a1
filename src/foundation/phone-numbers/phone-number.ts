import { t } from "@lingui/core/macro";
import { MavuContactsModule } from "#/src/platform/contacts";
import { DEFAULT_COUNTRY_CODE } from "./countries";

/** `onNativeFormatError` is called when the phone fails to format a number, which is then left as it was. */
interface FormatOptions {
  onNativeFormatError?: (error: unknown) => void;
}

/** The phone's region: its rules hold for reading numbers without a calling code, and for showing all numbers. */
export const ownRegion = (): string => MavuContactsModule.deviceRegionCode || DEFAULT_COUNTRY_CODE;

/** The digits of a number; a North American one reads the same with and without its country code. */
export function toComparablePhoneKey(number: string): string {
  const digits = number.replace(/[^0-9]/g, "");
  return digits.length === 11 && digits.startsWith("1") ? digits.slice(1) : digits;
}

/** A number without its area or country code matches the whole one. */
export function phoneNumbersMatch(a: string, b: string): boolean {
  const [keyA, keyB] = [toComparablePhoneKey(a), toComparablePhoneKey(b)];
  return keyA !== "" && keyB !== "" && (keyA.endsWith(keyB) || keyB.endsWith(keyA));
}

/** The number in E.164 form, or as it was typed when it has none. */
export function normalizePhoneNumberE164(
  number: string,
  region = ownRegion(),
  { onNativeFormatError }: FormatOptions = {},
): string {
  try {
    return MavuContactsModule.formatE164(number, region) || number;
  } catch (error) {
    onNativeFormatError?.(error);
    return number;
  }
}

const E164 = /^\+\d{7,15}$/;

/** The numbers in E.164 form, without duplicates. Short ones such as 611 have no such form and are left out. */
export const listE164Numbers = (
  numbers: readonly string[],
  region?: string,
  options?: FormatOptions,
): string[] => [
  ...new Set(
    numbers
      .map((number) => normalizePhoneNumberE164(number, region, options))
      .filter((number) => E164.test(number)),
  ),
];

/** A key to compare by equality: the national and the international form of a number give the same one. */
export const normalizeComparablePhoneNumber = (
  number: string | null | undefined,
  options?: FormatOptions,
): string => (number ? toComparablePhoneKey(normalizePhoneNumberE164(number, ownRegion(), options)) : "");

function format(
  form: "formatNational" | "formatForDisplay",
  number: string,
  region: string,
  { onNativeFormatError }: FormatOptions = {},
): string {
  try {
    return MavuContactsModule[form](number, region) || number;
  } catch (error) {
    onNativeFormatError?.(error);
    return number;
  }
}

/** The number as people of the region write it; a foreign number keeps its calling code. */
export const formatForDisplay = (number: string, region = ownRegion(), options?: FormatOptions): string =>
  format("formatForDisplay", number, region, options);

/** The number to show for somebody without a name, or "Unknown phone" where it is withheld. */
export const displayPhoneNumber = (number: string | undefined, region?: string): string =>
  number ? formatForDisplay(number, region) : t`Unknown phone`;

/** The number in its country's national form, without calling code: for notifications and contact details. */
export const formatPhoneNumber = (
  number: string | null | undefined,
  region = ownRegion(),
  options?: FormatOptions,
): string => (number ? format("formatNational", number, region, options) : t`Unknown phone`);

/** For a number within a sentence: it stays on one line. */
export const unbroken = (number: string): string =>
  number.replaceAll(" ", "\u00a0").replaceAll("-", "\u2011");

/** For logs, which leave the phone: the last two digits are enough to tell calls apart. */
export const maskPhoneNumber = (number: string): string => number.replace(/\d(?=(?:\D*\d){2})/g, "•");
