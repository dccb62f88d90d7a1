/** Where numbers are registered, for the area codes that the service's own people use. */
const PLACES: Record<string, [city: string, state: string, country: string]> = {
  "201": ["Jersey City", "NJ", "US"],
  "202": ["Washington", "DC", "US"],
  "206": ["Seattle", "WA", "US"],
  "212": ["New York", "NY", "US"],
  "213": ["Los Angeles", "CA", "US"],
  "303": ["Denver", "CO", "US"],
  "305": ["Miami", "FL", "US"],
  "312": ["Chicago", "IL", "US"],
  "347": ["New York", "NY", "US"],
  "404": ["Atlanta", "GA", "US"],
  "415": ["San Francisco", "CA", "US"],
  "416": ["Toronto", "ON", "CA"],
  "512": ["Austin", "TX", "US"],
  "617": ["Boston", "MA", "US"],
  "646": ["New York", "NY", "US"],
  "702": ["Las Vegas", "NV", "US"],
  "718": ["Brooklyn", "NY", "US"],
  "773": ["Chicago", "IL", "US"],
  "787": ["San Juan", "PR", "US"],
  "857": ["Boston", "MA", "US"],
  "917": ["New York", "NY", "US"],
};

export function placeOf(number: string) {
  const place = /^\+1(\d{3})/.exec(number)?.[1];
  const [city, state, country] = PLACES[place ?? ""] ?? [null, null, null];
  return { other_side_city: city, other_side_state: state, other_side_country: country };
}
