import { t } from "@lingui/core/macro";
import type { CallForwardingCarrierOption } from "#/src/services/call-forwarding/carrier-options";

/** "AT&T" is found as "att" and "at t". */
export const normalizeCarrierSearchValue = (text: string): string =>
  text.toLowerCase().replace(/[^a-z0-9]+/gu, "");

/** The query is normalized already; an empty one finds everything. */
export function carrierMatchesSearch(
  { name, searchTerms }: CallForwardingCarrierOption,
  query: string,
): boolean {
  const terms = searchTerms?.length ? searchTerms : [name];
  return terms.some((term) => normalizeCarrierSearchValue(term).includes(query));
}

export const carrierSelectedName = ({ name, selectedName }: CallForwardingCarrierOption): string =>
  selectedName ?? name;

export const getCarrierAccessibilityHint = (name: string): string => t`Select ${name} as your carrier`;

/** A title of several lines, on one. */
export const normalizeFocusedTitle = (title: string): string => title.replace(/\s*[\r\n]\s*/g, " ");
