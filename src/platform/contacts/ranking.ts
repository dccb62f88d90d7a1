import { type AddressBookContact, displayNameOf } from "./address-book";
import type { RankedContact, RankingUser } from "./contract";
import { formatE164 } from "./phone-numbers";

const FAMILY = /^(mom|mum|mommy|mama|dad|daddy|papa|grandma|grandpa|nana|aunt|uncle|sis|bro)\b/i;

function scoreOf(contact: AddressBookContact, user: RankingUser): number {
  const { firstName, lastName, phones } = contact;
  if (!firstName && !lastName) return -1;
  let score = 0;
  if (contact.starred) score += 6;
  if (FAMILY.test(firstName)) score += 4;
  if (lastName && lastName.toLowerCase() === user.lastName?.trim().toLowerCase()) score += 4;
  if (phones.length > 1) score += 1;
  return score;
}

const initialsOf = (contact: AddressBookContact) =>
  (contact.firstName || contact.lastName
    ? [contact.firstName, contact.lastName]
    : contact.organizationName.split(" ")
  )
    .slice(0, 2)
    .map((word) => [...word][0] ?? "")
    .join("")
    .toUpperCase();

/** The people the user is likeliest to call, the closest first; never the user's own card. */
export function rankContacts(
  contacts: AddressBookContact[],
  user: RankingUser,
  region: string,
  limit: number,
): RankedContact[] {
  const e164 = (number: string) => formatE164(number, region) ?? number;
  const own = [user.personalNumber, user.quendoNumber].filter((number) => number !== undefined).map(e164);
  const ranked = contacts
    .filter(({ phones }) => phones.length > 0)
    .map((contact) => ({ contact, score: scoreOf(contact, user) }))
    .sort((a, b) => b.score - a.score);
  const nearest: RankedContact[] = [];
  // Reading numbers is slow, so only those of the closest contacts are read.
  for (const { contact, score } of ranked) {
    if (nearest.length === limit) break;
    const phoneNumbers = contact.phones.map(({ value }) => value);
    if (phoneNumbers.some((number) => own.includes(e164(number)))) continue;
    nearest.push({
      id: contact.id,
      displayName: displayNameOf(contact),
      firstName: contact.firstName,
      lastName: contact.lastName,
      initials: initialsOf(contact),
      phoneNumbers,
      score,
    });
  }
  return nearest;
}
