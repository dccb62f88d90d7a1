import { t } from "@lingui/core/macro";
import { MavuContactsModule } from "#/src/platform/contacts";

const DEFAULT_REGION = "US";

const region = () => MavuContactsModule.deviceRegionCode || DEFAULT_REGION;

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

/** A key to compare by equality: the national and the international form of a number give the same one. */
export function normalizeComparablePhoneNumber(
  number: string | null | undefined,
  options: { onNativeFormatError?: (error: unknown) => void } = {},
): string {
  if (!number) return "";
  try {
    return toComparablePhoneKey(MavuContactsModule.formatE164(number, region()) || number);
  } catch (error) {
    options.onNativeFormatError?.(error);
    return toComparablePhoneKey(number);
  }
}

/** The number in E.164 form, or as it was typed when the phone cannot format it. */
export function normalizePhoneNumberE164(number: string): string {
  try {
    return MavuContactsModule.formatE164(number, region()) ?? number;
  } catch {
    return number;
  }
}

export function formatPhoneNumber(number: string | null | undefined, regionCode: string): string {
  return number ? MavuContactsModule.formatNational(number, regionCode) : t`Unknown phone`;
}

/** The number as its reader knows it, or as it came when the phone cannot format it. */
export function displayPhoneNumber(
  number: string | null | undefined,
  options: { onNativeFormatError?: (error: unknown) => void } = {},
): string {
  try {
    return formatPhoneNumber(number, region());
  } catch (error) {
    options.onNativeFormatError?.(error);
    return number ?? "";
  }
}

/** For logs, which leave the phone: the last two digits are enough to tell calls apart. */
export const maskPhoneNumber = (number: string): string => number.replace(/\d(?=(?:\D*\d){2})/g, "•");
