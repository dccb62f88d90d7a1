import { Image } from "expo-image";
import type { ServiceProvider } from "#/src/api/types";
import { normalizeComparablePhoneNumber } from "#/src/foundation/phone-numbers/phone-number";

/** Adds "https:" to an address without a scheme, as some in the directory are. */
export function normalizeUrl(url?: string): string | undefined {
  const address = url?.trim();
  if (!address) return undefined;
  if (address.startsWith("//")) return `https:${address}`;
  return /^https?:\/\//i.test(address) ? address : `https://${address}`;
}

/** Finds a provider by the number, or by the id if no provider has the number. */
export function resolveServiceProvider(
  providers: readonly ServiceProvider[] | undefined,
  { phoneNumber, serviceProviderId }: { phoneNumber?: string; serviceProviderId?: string },
): ServiceProvider | undefined {
  const key = normalizeComparablePhoneNumber(phoneNumber);
  const byNumber =
    key &&
    providers?.find(({ phone_numbers }) =>
      phone_numbers.some(({ number }) => normalizeComparablePhoneNumber(number) === key),
    );
  return byNumber || (serviceProviderId ? providers?.find(({ id }) => id === serviceProviderId) : undefined);
}

/** Loads the logo before the screen that shows it is opened. */
export function prefetchServiceProviderLogo({ logo }: ServiceProvider): void {
  const url = normalizeUrl(logo?.url);
  if (url) Image.prefetch(url, "memory-disk").catch(() => {});
}

/** The numbers whose calls make up the provider's history. */
export function getServiceProviderCallHistoryPhoneNumbers({
  fallbackPhoneNumber,
  serviceProvider,
}: {
  fallbackPhoneNumber?: string;
  serviceProvider?: ServiceProvider;
}): string[] {
  const numbers = serviceProvider?.phone_numbers.map(({ number }) => number).filter(Boolean) ?? [];
  if (numbers.length > 0) return numbers;
  return fallbackPhoneNumber ? [fallbackPhoneNumber] : [];
}
