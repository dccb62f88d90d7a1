import { COUNTRIES, type Country } from "#/src/foundation/phone-numbers/countries";

/** In the table's order, by a part of the name, the dial code or the country's code. */
export function searchCountries(text: string): readonly Country[] {
  const query = text.toLowerCase();
  return COUNTRIES.filter(({ name, dialCode, code }) =>
    [name.toLowerCase(), dialCode, code.toLowerCase()].some((field) => field.includes(query)),
  );
}
