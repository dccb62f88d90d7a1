import type { UserAddress } from "#/src/api/types";

export const trimmedOrUndefined = (text: string): string | undefined => text.trim() || undefined;

/** The details of the saved address, such as its zip code, are sent only if the user hasn't changed the address. */
export function toPaperCopyAddress(
  saved: Partial<UserAddress> | undefined,
  homeAddress: string,
  aptText: string,
): Partial<UserAddress> {
  const apt = trimmedOrUndefined(aptText);
  const isSaved = saved?.formatted_address?.trim() === homeAddress;
  return {
    ...(saved &&
      isSaved && {
        city: saved.city,
        country: saved.country,
        zip_code: saved.zip_code,
        state: saved.state,
        street_name: saved.street_name,
        house_number: saved.house_number,
        latitude: saved.latitude,
        longitude: saved.longitude,
      }),
    formatted_address: homeAddress,
    ...(apt && { apt }),
  };
}
