import type { CarrierInfo } from "#/src/api/types";
import type { CallForwardingCarrier } from "./carrier";
import { CALL_FORWARDING_CARRIERS } from "./carrier-table";

/** A carrier as the picker offers it. */
export interface CallForwardingCarrierOption {
  id: string;
  /** On the chip or in the list. */
  name: string;
  /** In the field, once it is chosen; without it the name. */
  selectedName?: string;
  carrier?: CallForwardingCarrier;
  /** Without any, the name is searched. */
  searchTerms?: string[];
}

/** Offered before the others, in this order. */
const CARRIER_SEARCH_PRIORITY_IDS = ["spectrum-mobile", "xfinity-mobile", "google-fi", "visible", "at-t"];

const toId = (name: string) =>
  name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, "-")
    .replace(/-$/, "");

function toOption(
  carrier: CallForwardingCarrier,
  name = carrier.formattedName,
): CallForwardingCarrierOption & { carrier: CallForwardingCarrier } {
  const terms = [carrier.name, carrier.formattedName, carrier.shortFormattedName, ...carrier.alias];
  return {
    id: toId(carrier.formattedName),
    name,
    selectedName: carrier.formattedName,
    carrier,
    searchTerms: terms.filter((term): term is string => Boolean(term)),
  };
}

function rankOf({ id }: CallForwardingCarrierOption): number {
  const position = CARRIER_SEARCH_PRIORITY_IDS.indexOf(id);
  return position < 0 ? CARRIER_SEARCH_PRIORITY_IDS.length : position;
}

const toSearchOptions = (carriers: readonly CallForwardingCarrier[]) =>
  carriers
    .map((carrier) => toOption(carrier))
    .sort((a, b) => rankOf(a) - rankOf(b) || a.name.localeCompare(b.name));

const carriersIn = (countryCode: string) => {
  const code = countryCode.trim().toLowerCase();
  return CALL_FORWARDING_CARRIERS.filter((carrier) => carrier.countryCode === code);
};

export const getFeaturedCallForwardingCarrierOptions = (countryCode: string): CallForwardingCarrierOption[] =>
  carriersIn(countryCode)
    .filter(({ featuredOrder }) => featuredOrder !== undefined)
    .sort((a, b) => (a.featuredOrder ?? 0) - (b.featuredOrder ?? 0))
    .map((carrier) => toOption(carrier, carrier.shortFormattedName));

export const getSearchCallForwardingCarrierOptions = (countryCode: string): CallForwardingCarrierOption[] =>
  toSearchOptions(carriersIn(countryCode));

export const SEARCH_CALL_FORWARDING_CARRIER_OPTIONS: readonly CallForwardingCarrierOption[] =
  toSearchOptions(CALL_FORWARDING_CARRIERS);

const normalizeCarrierName = (name: string): string => name.trim().replace(/\s+/g, " ").toLowerCase();

/** What the user chose themselves, not what the SIM or a lookup says. */
export const isUserCarrierInfo = ({ source }: CarrierInfo): boolean => String(source) === "user";

/** The carrier that the user chose last time. */
export function findCarrierOptionByUserCarrierInfo(
  carriersInfo: readonly CarrierInfo[] | undefined,
  options: readonly CallForwardingCarrierOption[] = SEARCH_CALL_FORWARDING_CARRIER_OPTIONS,
): CallForwardingCarrierOption | null {
  const chosen = carriersInfo?.find(isUserCarrierInfo);
  if (!chosen) return null;
  const names = new Set([chosen.display_name, chosen.id].map(normalizeCarrierName));
  const isChosen = ({ name, selectedName, carrier }: CallForwardingCarrierOption) =>
    [name, selectedName, carrier?.formattedName, carrier?.name].some(
      (candidate) => candidate !== undefined && names.has(normalizeCarrierName(candidate)),
    );
  return options.find(isChosen) ?? null;
}
