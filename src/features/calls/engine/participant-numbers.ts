import { normalizePhoneNumberE164, toComparablePhoneKey } from "#/src/foundation/phone-numbers/phone-number";
import type { CallParticipant } from "./types";

const haveSameKey = (a: string, b: string): boolean => {
  const key = toComparablePhoneKey(a);
  return key !== "" && key === toComparablePhoneKey(b);
};

export const toComparableNumber = (number: string, countryCode: string): string =>
  normalizePhoneNumberE164(number.trim(), countryCode) || number;

/** The same number, whether written nationally or internationally. */
const areEquivalentNumbers = (a: string, b: string, countryCode: string): boolean =>
  toComparableNumber(a, countryCode) === toComparableNumber(b, countryCode) || haveSameKey(a, b);

/** Whether the line reports a number in national form that the app knows with its calling code. */
export const hasLostCountry = (known: string, reported: string): boolean =>
  known.startsWith("+") && !reported.startsWith("+") && haveSameKey(known, reported);

export const findParticipant = (
  participants: Iterable<[string, CallParticipant]>,
  number: string,
  countryCode: string,
): [string, CallParticipant] | undefined => {
  const all = [...participants];
  return (
    all.find(([key]) => key === number) ??
    all.find(
      ([key, { phoneNumber }]) =>
        areEquivalentNumbers(key, number, countryCode) ||
        areEquivalentNumbers(phoneNumber, number, countryCode),
    )
  );
};
