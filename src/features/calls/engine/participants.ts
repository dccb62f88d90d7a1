import { withTimeout } from "#/packages/core/with-timeout";
import { ensureServiceProvider } from "#/src/api/queries/service-providers";
import type { ServiceProvider } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import { formatForDisplay, toComparablePhoneKey } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";
import { isEmergencyNumber } from "./emergency-number";
import { getParticipantDisplayName, getParticipantTitleColor } from "./participant-names";
import { toComparableNumber } from "./participant-numbers";
import type { CallParticipant } from "./types";

type ParticipantBase = Pick<CallParticipant, "identity" | "phoneNumber" | "state" | "sipCallStatus">;
type Contact = CallParticipant["contact"];

/** Shorter numbers belong to no contact. */
const MIN_DIGITS_OF_A_WHOLE_NUMBER = 7;
/** A call goes on without the directory when that cannot be reached. */
const DIRECTORY_TIMEOUT_MS = 3_000;

const logger = getLogger("call-participants");

const findContact = (phoneNumber: string): Promise<Contact> =>
  MavuContactsModule.lookupByPhone(phoneNumber).catch((error) => {
    logger.debug("contact lookupByPhone failed", { error });
    return null;
  });

const findServiceProvider = async (phoneNumber: string): Promise<ServiceProvider | null> => {
  try {
    const lookup = ensureServiceProvider(phoneNumber);
    return (await withTimeout(lookup, DIRECTORY_TIMEOUT_MS, "directory not read in time")) ?? null;
  } catch (error) {
    logger.debug("ensureServiceProvider failed", { error });
    return null;
  }
};

export function enrichParticipant<Base extends ParticipantBase>(
  base: Base,
  contact: Contact,
  serviceProvider: ServiceProvider | null,
  countryCode: string,
): Base & CallParticipant {
  const formattedNumber = formatForDisplay(base.phoneNumber, countryCode);
  return {
    ...base,
    contact,
    serviceProvider,
    formattedNumber,
    displayName: getParticipantDisplayName({ contact, serviceProvider, formattedNumber }),
    titleColor: getParticipantTitleColor(base.phoneNumber),
  };
}

/** Looks up who the number belongs to, unless the caller knows the contact. Never rejects. */
export async function buildParticipant<Base extends ParticipantBase>(
  base: Base,
  countryCode: string,
  { contact: known, pending }: { contact?: Contact; pending?: boolean } = {},
): Promise<Base & CallParticipant> {
  const [contact, serviceProvider] = await Promise.all([
    known === undefined ? findContact(base.phoneNumber) : known,
    // A call to 911 must not wait for the directory.
    isEmergencyNumber(base.phoneNumber, countryCode) ? null : findServiceProvider(base.phoneNumber),
  ]);
  const participant = enrichParticipant(base, contact, serviceProvider, countryCode);
  return pending ? { ...participant, pending } : participant;
}

/** The name to show for a number outside a call. For a stranger it is `givenName`, or else the number. */
export async function resolveParticipantName(
  number: string,
  countryCode: string,
  givenName?: string,
): Promise<string> {
  const isWhole = toComparablePhoneKey(number).length >= MIN_DIGITS_OF_A_WHOLE_NUMBER;
  const lookedUp = isWhole ? toComparableNumber(number, countryCode) : number;
  const [contact, serviceProvider] = await Promise.all([
    findContact(lookedUp),
    findServiceProvider(lookedUp),
  ]);
  const formattedNumber = givenName ?? formatForDisplay(lookedUp, countryCode);
  return getParticipantDisplayName({ contact, serviceProvider, formattedNumber });
}
