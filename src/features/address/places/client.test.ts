/*
 * Runs the real client against a stubbed global fetch, so building the URL, checking the status,
 * filtering by country and mapping the places are tested together. The place helper builds places
 * in the service's format from short part names, and answer or results installs the reply for the
 * calls that follow. Replies can be replaced within a test, and the stub is removed after each
 * one.
 */
import { afterEach, describe, expect, it, vi } from "vitest";
import {
  fetchAddressFromCoordinates,
  fetchAddressFromPlace,
  fetchAddressFromQuery,
  fetchAddressSuggestionsFromCoordinates,
  fetchSuggestions,
} from "./client";

/**
 * The order of the keys is also the order of the names in formatted_address.
 */
const TYPES: Record<string, string> = {
  number: "street_number",
  street: "route",
  borough: "sublocality_level_1",
  city: "locality",
  state: "administrative_area_level_1",
  county: "administrative_area_level_3",
  zip: "postal_code",
  country: "country",
};

const MAIN_STREET = { street: "Main St", city: "Springfield", state: "IL", zip: "62701", country: "US" };

/** A place as the service tells it; a part that is undefined isn't in it. */
function place(parts: Partial<Record<keyof typeof TYPES, string>>, more: object = {}) {
  // A part given as undefined overrides the default from MAIN_STREET, and the next line then
  // leaves it out. HOUSE reads "12, Main St, Springfield, IL, 62701, US".
  const all: typeof parts = { ...MAIN_STREET, ...parts };
  const known = Object.keys(TYPES).flatMap((part) => (all[part] ? [[part, all[part]] as const] : []));
  return {
    formatted_address: known.map(([, name]) => name).join(", "),
    address_components: known.map(([part, name]) => ({
      long_name: name,
      short_name: name,
      types: ["political", TYPES[part]],
    })),
    geometry: { location: { lat: 39.8, lng: -89.6 } },
    ...more,
  };
}

const HOUSE = place({ number: "12" });
const ABROAD = place({ number: "12", country: "CA" });
/**
 * The number 14 sets it apart from HOUSE and ABROAD, so an assertion can tell which place was
 * chosen.
 */
const NOWHERE = place({ number: "14", country: undefined });

function answer(body: object, status = 200) {
  // Builds a new Response for each call, since a body can be read only once.
  const fetch = vi.fn<typeof globalThis.fetch>(async () => Response.json(body, { status }));
  vi.stubGlobal("fetch", fetch);
  // Returned as a function because the request hasn't been made yet; it reads the URL of the first
  // call when asked.
  return () => new URL(String(fetch.mock.calls[0]?.[0]));
}
const results = (...places: object[]) => answer({ status: "OK", results: places });

afterEach(() => vi.unstubAllGlobals());

it("asks for suggestions within the country, and for none without text", async () => {
  const prediction = { place_id: "p", structured_formatting: { main_text: "12 Oak", secondary_text: "IL" } };
  const asked = answer({ status: "OK", predictions: [prediction] });
  // Must send no request: asked() looks at the first call, which has to be the one for "12 Oak".
  expect(await fetchSuggestions("  ", "us")).toEqual([]);
  expect(await fetchSuggestions(" 12 Oak", "us")).toEqual([
    { placeId: "p", mainText: "12 Oak", secondaryText: "IL" },
  ]);
  expect(asked().pathname).toBe("/maps/api/place/autocomplete/json");
  // The leading space is sent as "+", and the country "us" is sent in capitals.
  expect(asked().search).toMatch(
    /^\?input=\+12\+Oak&key=[^&]+&components=country%3AUS&language=en&types=address$/,
  );
});

// An HTTP failure is reported by its number, before the status in the body matters. A status "OK"
// without a result is a failure too. Comparing with an Error checks the whole message, not just a
// part.
it.each([
  [{ status: "ZERO_RESULTS" }, 200, "Google Place details failed: ZERO_RESULTS"],
  [{ status: "OK" }, 200, "Google Place details failed: OK_NO_RESULT"],
  [{}, 200, "Google Place details failed: MISSING_STATUS"],
  [{ status: "DENIED", error_message: "no key" }, 200, "Google Place details failed: DENIED: no key"],
  [{}, 503, "Place details failed: 503"],
])("tells why a request failed: %j, %i", async (body, status, message) => {
  answer(body, status);
  await expect(fetchAddressFromPlace("p", "US")).rejects.toThrow(new Error(message));
});

describe("the country", () => {
  it("must be the selected one, or unknown", async () => {
    // A place without a country is accepted and takes the selected one, in capitals.
    answer({ status: "OK", result: NOWHERE });
    expect(await fetchAddressFromPlace("p", "us")).toMatchObject({ streetNumber: "14", country: "US" });
    answer({ status: "OK", result: ABROAD });
    await expect(fetchAddressFromPlace("p", "us")).rejects.toMatchObject({
      name: "AddressOutsideSelectedCountryError",
      message: "Address is outside the selected country: US",
    });
  });

  it("decides among the addresses found for a text", async () => {
    // NOWHERE comes first and is complete once its country is filled in, yet HOUSE wins, being
    // known to lie in the selected country.
    results(NOWHERE, ABROAD, HOUSE);
    expect(await fetchAddressFromQuery("12 Main St", "US")).toMatchObject({ streetNumber: "12" });
    // With a place abroad and none in the selected country, the unknown one isn't used and the
    // search fails.
    results(ABROAD, NOWHERE);
    await expect(fetchAddressFromQuery("12 Main St", "US")).rejects.toThrow(/outside/);
  });
});

it("prefers a complete address to an earlier street, and takes no partial match", async () => {
  results(place({}), HOUSE);
  expect(await fetchAddressFromQuery("12 Main St", "US")).toMatchObject({ streetNumber: "12" });
  // The only match is partial, so the answer is null, not an error.
  results(place({ number: "12" }, { partial_match: true }));
  expect(await fetchAddressFromQuery("12 Main St", "US")).toBeNull();
});

it("lists what is nearby once, complete addresses first", async () => {
  // Four places give two rows. The second HOUSE repeats a formatted address; the street without a
  // zip has one of its own, so it passes that check and has to be dropped by the ranking.
  const asked = results(place({}), place({ zip: undefined }), HOUSE, HOUSE);
  const nearby = await fetchAddressSuggestionsFromCoordinates(39.8, -89.6, "US");
  expect(nearby.map(({ mainText, secondaryText }) => [mainText, secondaryText])).toEqual([
    ["12 Main St", "Springfield, IL, US"],
    ["Main St", "Springfield, IL, US"],
  ]);
  expect(asked().searchParams.get("latlng")).toBe("39.8,-89.6");

  // A street without a number can be a nearby row, but isn't enough where a single address is
  // wanted.
  results(place({}));
  expect(await fetchAddressFromCoordinates(39.8, -89.6, "US")).toBeNull();
  results(ABROAD);
  await expect(fetchAddressSuggestionsFromCoordinates(39.8, -89.6, "US")).rejects.toThrow(/outside/);
  // The same place abroad is accepted when no country is given.
  expect(await fetchAddressSuggestionsFromCoordinates(39.8, -89.6)).toHaveLength(1);
});

// The borough replaces the city only in New York; elsewhere the locality stands, and a county
// fills in when there is none.
it.each([
  ["New York's boroughs", { city: "New York", state: "NY", borough: "Brooklyn" }, "Brooklyn"],
  ["no other city's parts", { city: "Chicago", borough: "Loop" }, "Chicago"],
  ["a county where there is no city", { city: undefined, county: "Cook" }, "Cook"],
])("names %s as the city", async (_what, parts, city) => {
  answer({ status: "OK", result: place(parts) });
  expect(await fetchAddressFromPlace("p", "US")).toMatchObject({ city });
});
