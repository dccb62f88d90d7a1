import type { RecentCallGroup, ServiceProvider } from "#/src/api/types";
import { normalizeComparablePhoneNumber } from "#/src/foundation/phone-numbers/phone-number";
import { MavuContactsModule } from "#/src/platform/contacts";
import { findRecentCallByPhoneNumber } from "../contact-details-utils";
import type { PhoneNumberItem } from "../details/phone-number-items";
import type { ProviderListItem } from "../list-view/contract";
import { normalizeUrl } from "../service-provider-directory";
import { computeOpenStatus } from "./opening-hours";

export interface ServiceProviderSocialLink {
  key: "website" | "instagram" | "x" | "facebook";
  label: "Website" | "Instagram" | "X" | "Facebook";
  url: string;
}

type PhoneFormatter = (phoneNumber: string, region: string) => string;

/** The directory's numbers are American ones. */
const REGION = "US";
const LONGEST_SHORT_CODE = 5;

function formatPhone(phoneNumber: string, formatter?: PhoneFormatter): string {
  const national = phoneNumber.replace(/^\+1/, "");
  if (phoneNumber.length <= LONGEST_SHORT_CODE) return national;
  try {
    if (formatter) return formatter(phoneNumber, REGION);
  } catch {}
  return national.length === 10
    ? `(${national.slice(0, 3)}) ${national.slice(3, 6)}-${national.slice(6)}`
    : phoneNumber;
}

/** The provider with a complete address for its logo. */
export function normalizeServiceProviderLogo(provider: ServiceProvider): ServiceProvider {
  const url = normalizeUrl(provider.logo?.url);
  return url === provider.logo?.url ? provider : { ...provider, logo: { ...provider.logo, url } };
}

export const mapToListItems = (
  providers: readonly ServiceProvider[],
  formatter?: PhoneFormatter,
  at?: Date,
): ProviderListItem[] =>
  providers.map((provider) => {
    const phoneNumber = provider.phone_numbers[0]?.number ?? "";
    const logoUrl = normalizeUrl(provider.logo?.url);
    const openStatus = computeOpenStatus(provider, at);
    return {
      id: provider.id,
      name: provider.name,
      category: provider.categories[0] ?? "",
      phoneNumber,
      formattedPhoneNumber: formatPhone(phoneNumber, formatter),
      ...(logoUrl && { logoUrl }),
      ...(provider.logo_background_color && { logoBackgroundColor: provider.logo_background_color }),
      ...(openStatus && { openStatus }),
    };
  });

export const formatForDisplay: PhoneFormatter = (phoneNumber, region) =>
  MavuContactsModule.formatForDisplay(phoneNumber, region);

/** The provider's numbers without duplicates, or if it has none the number that the screen was opened for. */
export function buildServiceProviderPhoneNumberItems({
  fallbackPhoneNumber,
  serviceProvider,
  recentCalls,
}: {
  fallbackPhoneNumber?: string;
  serviceProvider: ServiceProvider;
  recentCalls: readonly RecentCallGroup[];
}): PhoneNumberItem[] {
  const { phone_numbers: phones } = serviceProvider;
  const items = new Map<string, PhoneNumberItem>();
  for (const [index, { number, location, name }] of phones.entries()) {
    const key = normalizeComparablePhoneNumber(number) || number;
    if (!number || items.has(key)) continue;
    items.set(key, {
      id: `${index}-${number}`,
      rawNumber: number,
      displayNumber: formatPhone(number, formatForDisplay),
      locationLabel: location || name || undefined,
      isPrimary: phones.length > 1 && index === 0,
      isRecent: findRecentCallByPhoneNumber(recentCalls, number) !== undefined,
    });
  }
  if (items.size > 0 || !fallbackPhoneNumber) return [...items.values()];
  const displayNumber = formatPhone(fallbackPhoneNumber, formatForDisplay);
  return [{ id: fallbackPhoneNumber, rawNumber: fallbackPhoneNumber, displayNumber }];
}

export function getServiceProviderSocialLinks({ links }: ServiceProvider): ServiceProviderSocialLink[] {
  const found: [ServiceProviderSocialLink["key"], ServiceProviderSocialLink["label"], string | undefined][] =
    [
      ["website", "Website", links?.websites.map(normalizeUrl).find(Boolean)],
      ["instagram", "Instagram", normalizeUrl(links?.instagram)],
      ["x", "X", normalizeUrl(links?.twitter)],
      ["facebook", "Facebook", normalizeUrl(links?.facebook)],
    ];
  return found.flatMap(([key, label, url]) => (url ? [{ key, label, url }] : []));
}

/** Splits a text into paragraphs at its blank lines. */
export const splitCompanyInfoParagraphs = (description = ""): string[] =>
  description
    .split(/\n{2,}/)
    .map((paragraph) => paragraph.trim())
    .filter(Boolean);
