import { Hono } from "hono";
import { COUNTRIES, STATES, STREETS, type Street } from "./data/streets";

const MOST_SUGGESTIONS = 5;
const NEARBY_KM = 40;

interface Found {
  street: Street;
  number?: number;
  apt?: string;
  partial?: boolean;
}

/** Longer texts are cut: no address is that long. */
const MOST_LETTERS = 200;
const APARTMENT = /,?\s*(?:\b(?:apt|apartment|unit|suite|ste)\b\.?\s*#?|#)\s*([\w-]+)/i;

/** Finds houses by a text without its apartment, and then adds the apartment to them. */
function findHouses(typed: string, find: (house: string) => Found[]): Found[] {
  // Shortens gaps, since the pattern would take very long for a long one.
  const text = typed.slice(0, MOST_LETTERS).replace(/\s+/g, " ");
  const apt = APARTMENT.exec(text)?.[1]?.toUpperCase();
  return find(text.replace(APARTMENT, "")).map((found) =>
    found.number === undefined ? found : { ...found, apt },
  );
}

const SHORT: Record<string, string> = {
  st: "street",
  ave: "avenue",
  av: "avenue",
  blvd: "boulevard",
  rd: "road",
  ln: "lane",
  dr: "drive",
  w: "west",
  e: "east",
  n: "north",
  s: "south",
};

const typedWordsOf = (text: string) =>
  text
    .normalize("NFD")
    .replace(/\p{M}/gu, "")
    .toLowerCase()
    .split(/[^\p{L}\d]+/u)
    .filter(Boolean);

const wordsOf = (text: string) => typedWordsOf(text).map((word) => SHORT[word] ?? word);

const cityWords = ({ city, borough = "", state, zip = "", country }: Street) =>
  wordsOf([city, borough, state, STATES[state], zip, country, COUNTRIES[country], "usa"].join(" "));

/** The streets in which each typed word begins a word of the name or place. A number in front is the house's. */
function matching(text: string, country: string): Found[] {
  const words = typedWordsOf(text);
  const number = /^\d+$/.test(words[0] ?? "") ? Number(words.shift()) : undefined;
  if (words.length === 0 && number === undefined) return [];
  // "S" may be short for "South", or the beginning of "Street".
  const begins = (word: string) => (own: string) => own.startsWith(word) || own === SHORT[word];
  return STREETS.filter((street) => street.country === country)
    .filter((street) => {
      const own = [...wordsOf(street.name), ...cityWords(street)];
      return words.every((word) => own.some(begins(word)));
    })
    .flatMap((street): Found[] => {
      const { numbers } = street;
      if (numbers.length === 0) return words.length > 0 ? [{ street }] : [];
      return number === undefined ? [{ street, number: numbers[0] }, { street }] : [{ street, number }];
    });
}

/** One address in free text: the street must be named whole, and a place that contradicts it makes it a partial match. */
function geocode(text: string, country: string): Found[] {
  const words = wordsOf(text);
  const named = STREETS.filter((street) => wordsOf(street.name).every((word) => words.includes(word)));
  const inCity = named.filter((street) => wordsOf(street.city).every((word) => words.includes(word)));
  const streets = inCity.length > 0 ? inCity : named.filter((street) => street.country === country);
  return streets.map((street) => {
    const number = /^\d+$/.test(words[0] ?? "") ? Number(words[0]) : undefined;
    const known = new Set([...wordsOf(street.name), ...cityWords(street), String(number)]);
    const strange = words.some((word) => !known.has(word) && word !== "floor");
    return { street, number: street.numbers.length > 0 ? number : undefined, partial: strange || undefined };
  });
}

function distanceKm(street: Street, latitude: number, longitude: number): number {
  const north = (street.latitude - latitude) * 111;
  const east = (street.longitude - longitude) * 111 * Math.cos((latitude * Math.PI) / 180);
  return Math.hypot(north, east);
}

function nearby(latitude: number, longitude: number): Found[] {
  return STREETS.map((street) => ({ street, km: distanceKm(street, latitude, longitude) }))
    .filter(({ km }) => km < NEARBY_KM)
    .sort((one, other) => one.km - other.km)
    .flatMap(({ street }) => [{ street, number: street.numbers[0] }, { street }])
    .slice(0, 2 * MOST_SUGGESTIONS);
}

function toPlace({ street, number, apt, partial }: Found) {
  const { name, city, borough, state, country, zip, latitude, longitude } = street;
  const component = (types: string[], long?: string | number, short = long) =>
    long === undefined ? [] : [{ long_name: String(long), short_name: String(short), types }];
  const house = [number, name, apt && `#${apt}`].filter(Boolean).join(" ");
  const region = country === "PR" ? "" : `${state} `;
  return {
    place_id: [street.id, number, apt].filter(Boolean).join(":"),
    formatted_address:
      `${house}, ${borough ?? city}, ${region}${zip ?? ""}`.trimEnd() +
      `, ${country === "US" ? "USA" : COUNTRIES[country]}`,
    address_components: [
      ...component(["subpremise"], apt),
      ...component(["street_number"], number),
      ...component(["route"], name),
      ...component(["political", "sublocality", "sublocality_level_1"], borough),
      ...component(["locality", "political"], city),
      ...component(["administrative_area_level_1", "political"], STATES[state], state),
      ...component(["country", "political"], COUNTRIES[country], country),
      ...component(["postal_code"], zip),
    ],
    geometry: { location: { lat: latitude, lng: longitude } },
    types: [number === undefined ? "route" : "street_address"],
    ...(partial && { partial_match: true }),
  };
}

function findPlace(id: string): Found | undefined {
  const [streetId, number, apt] = id.split(":");
  const street = STREETS.find((each) => each.id === streetId);
  return street && { street, number: number ? Number(number) : undefined, apt };
}

const listed = <Name extends string, Item>(name: Name, items: Item[]) => ({
  status: items.length > 0 ? "OK" : "ZERO_RESULTS",
  [name]: items,
});

/** Address search as the maps service answers it, over a few dozen streets. */
export function places() {
  return new Hono()
    .use(async (c, next) => {
      if (!c.req.query("key"))
        return c.json({ status: "REQUEST_DENIED", error_message: "An API key is needed." });
      await next();
    })
    .get("/place/autocomplete/json", (c) => {
      const country = countryOf(c.req.query("components"));
      const found = findHouses(c.req.query("input") ?? "", (house) => matching(house, country));
      const predictions = found.slice(0, MOST_SUGGESTIONS).map(toPlace);
      return c.json(
        listed(
          "predictions",
          predictions.map(({ place_id, formatted_address, types }) => {
            const [main_text = "", ...rest] = formatted_address.split(", ");
            return { place_id, types, structured_formatting: { main_text, secondary_text: rest.join(", ") } };
          }),
        ),
      );
    })
    .get("/place/details/json", (c) => {
      const found = findPlace(c.req.query("place_id") ?? "");
      return c.json(found ? { status: "OK", result: toPlace(found) } : { status: "NOT_FOUND" });
    })
    .get("/geocode/json", (c) => {
      const { latlng, address = "", components } = c.req.query();
      const [latitude = Number.NaN, longitude = Number.NaN] = (latlng ?? "").split(",").map(Number);
      if (latlng !== undefined && !(Number.isFinite(latitude) && Number.isFinite(longitude))) {
        return c.json({ status: "INVALID_REQUEST", error_message: "latlng" });
      }
      const found =
        latlng === undefined
          ? findHouses(address, (house) => geocode(house, countryOf(components)))
          : nearby(latitude, longitude);
      return c.json(listed("results", found.map(toPlace)));
    });
}

function countryOf(components = ""): string {
  return /country:(\w\w)/.exec(components)?.[1]?.toUpperCase() ?? "US";
}
