import { COUNTRIES, type Country } from "#/src/foundation/phone-numbers/countries";

/** Finds countries by a part of their name, dial code or country code. They keep the order of the table. */
export function searchCountries(text: string): readonly Country[] {
  const query = text.toLowerCase();
  return COUNTRIES.filter(({ name, dialCode, code }) =>
    [name.toLowerCase(), dialCode, code.toLowerCase()].some((field) => field.includes(query)),
  );
}
