/*
 * Turns a contact's stored phones into the distinct numbers that a details screen shows, and
 * derives from them the numbers for backend calls and the favourite state of each.
 * buildContactPhoneNumberItems comes first: it normalizes the phones, drops duplicates and adds a
 * label from the recent calls. The other two builders take its items and rely on rawNumber as the
 * key, so that value has to be formed the same way everywhere.
 */
import type { RecentCallGroup } from "#/src/api/types";
import { getLogger } from "#/src/foundation/logger";
import {
  listE164Numbers,
  normalizePhoneNumberE164,
  ownRegion,
  phoneNumbersMatch,
} from "#/src/foundation/phone-numbers/phone-number";
import type { ContactDetail, ContactMatch } from "#/src/platform/contacts";
import { createFavoriteId, type FavoriteItem } from "#/src/services/contacts/favorites-store";
import { findRecentCallByPhoneNumber, formatContactPhoneNumber } from "../contact-details-utils";

/** A contact with all its details, or with the few that a search by number gives. */
export type ContactIdentity = ContactDetail | ContactMatch;

/** One number on a details screen. */
export interface PhoneNumberItem {
  /**
   * Unique within a built list, since rawNumber is part of it and no rawNumber occurs twice.
   */
  id: string;
  /** In E.164 form where it has one, else as it is stored. */
  rawNumber: string;
  displayNumber: string;
  locationLabel?: string;
  /** The first of several numbers of a company. */
  isPrimary?: boolean;
  isRecent?: boolean;
  /**
   * Left unset by buildContactPhoneNumberItems; the screen's controller fills it in from the
   * favourites.
   */
  isFavorite?: boolean;
}

export interface ContactFavoriteItem {
  id: string;
  rawNumber: string;
  displayNumber: string;
  label?: string;
  isFavorite: boolean;
}

const logger = getLogger("contact-phone-number-items");

const toRawNumber = (phoneNumber: string): string =>
  normalizePhoneNumberE164(phoneNumber, ownRegion(), {
    onNativeFormatError: (error) =>
      logger.debug("contact details E.164 normalization failed", { phoneNumber, error }),
  });

/**
 * A search match has plain numbers without labels, so they get empty ones, which getLocationLabel
 * later leaves out.
 */
function getPhones(contact: ContactIdentity | null): { label: string; value: string }[] {
  if (!contact) return [];
  return "phones" in contact ? contact.phones : contact.phoneNumbers.map((value) => ({ label: "", value }));
}

/** The other side's town or country in the latest call that has one. */
function getPlace(group: RecentCallGroup | undefined): string | undefined {
  // Goes on past calls without any place. A town takes the state with it, or failing that the
  // country: New York with NY gives "New York, NY". Without a town, state and country are joined.
  for (const call of group?.calls ?? []) {
    const { other_side_city: city, other_side_state: state, other_side_country: country } = call;
    if (city) return [city, state || country].filter(Boolean).join(", ");
    if (state || country) return [state, country].filter(Boolean).join(", ");
  }
  return undefined;
}

function getLocationLabel(label: string, group: RecentCallGroup | undefined): string | undefined {
  const name = label.trim();
  const parts = [name.charAt(0).toUpperCase() + name.slice(1), getPlace(group)];
  return parts.filter(Boolean).join(" · ") || undefined;
}

/** The contact's numbers without duplicates, or without a contact the number that the screen was opened for. */
export function buildContactPhoneNumberItems({
  contact,
  fallbackPhoneNumber,
  recentCalls,
}: {
  contact: ContactIdentity | null;
  fallbackPhoneNumber?: string;
  recentCalls: readonly RecentCallGroup[];
}): PhoneNumberItem[] {
  const phones = getPhones(contact).map((phone, index) => ({ ...phone, id: `${contact?.id}-${index}` }));
  // Also applies to a contact that has no phones. With 2125550101 the item's id becomes
  // 2125550101-+12125550101.
  if (phones.length === 0 && fallbackPhoneNumber)
    phones.push({ id: fallbackPhoneNumber, label: "", value: fallbackPhoneNumber });
  // Looked up with the number as the screen got it. The group fills in for the matching item if
  // its normalized form finds no calls.
  const fallbackGroup = findRecentCallByPhoneNumber(recentCalls, fallbackPhoneNumber);

  const items = new Map<string, PhoneNumberItem>();
  for (const { id, label, value } of phones) {
    const rawNumber = toRawNumber(value);
    // The first of two equal numbers wins and keeps its label; values that normalize to nothing
    // are skipped.
    if (!rawNumber || items.has(rawNumber)) continue;
    const isFallback = fallbackPhoneNumber && phoneNumbersMatch(rawNumber, fallbackPhoneNumber);
    const group =
      findRecentCallByPhoneNumber(recentCalls, rawNumber) ?? (isFallback ? fallbackGroup : undefined);
    items.set(rawNumber, {
      id: `${id}-${rawNumber}`,
      rawNumber,
      displayNumber: formatContactPhoneNumber(value),
      locationLabel: getLocationLabel(label, group),
      isRecent: group !== undefined,
    });
  }
  return [...items.values()];
}

/** The numbers that the backend accepts. */
export const getValidContactApiNumbers = (items: readonly PhoneNumberItem[]): string[] =>
  listE164Numbers(items.map(({ rawNumber }) => rawNumber));

export function buildContactFavoriteItems({
  contactId,
  favoriteItems,
  legacyFavoriteIds,
  phoneNumberItems,
}: {
  contactId?: string;
  favoriteItems: readonly FavoriteItem[];
  legacyFavoriteIds: readonly string[];
  phoneNumberItems: readonly PhoneNumberItem[];
}): ContactFavoriteItem[] {
  if (!contactId) return [];
  // Older favourites hold just the contact's id, so one entry stars every number, while newer ones
  // name contact and number in their id.
  const isWholeContactFavorite = legacyFavoriteIds.includes(contactId);
  return phoneNumberItems.map(({ rawNumber, displayNumber, locationLabel }) => {
    const id = createFavoriteId(contactId, rawNumber);
    const isFavorite = isWholeContactFavorite || favoriteItems.some((item) => item.id === id);
    return { id, rawNumber, displayNumber, label: locationLabel, isFavorite };
  });
}
