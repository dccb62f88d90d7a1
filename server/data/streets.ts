export interface Street {
  id: string;
  name: string;
  /** House numbers. Empty if the map only knows the street as a whole. */
  numbers: number[];
  city: string;
  /** New York's boroughs stand beside the city's name. */
  borough?: string;
  state: string;
  country: string;
  /** Missing where the map doesn't know it. */
  zip?: string;
  latitude: number;
  longitude: number;
}

export const STATES: Record<string, string> = {
  AZ: "Arizona",
  CA: "California",
  CO: "Colorado",
  DC: "District of Columbia",
  FL: "Florida",
  IL: "Illinois",
  MA: "Massachusetts",
  NY: "New York",
  TX: "Texas",
  WA: "Washington",
  PR: "Puerto Rico",
  ON: "Ontario",
  BC: "British Columbia",
  TA: "Tel Aviv District",
  ENG: "England",
};

export const COUNTRIES: Record<string, string> = {
  US: "United States",
  PR: "Puerto Rico",
  CA: "Canada",
  IL: "Israel",
  GB: "United Kingdom",
};

type Row = [
  name: string,
  numbers: number[],
  city: string,
  state: string,
  zip: string | undefined,
  latitude: number,
  longitude: number,
  borough?: string,
];

const byCountry: Record<string, Row[]> = {
  US: [
    ["West 3rd Street", [120, 124, 133], "New York", "NY", "10012", 40.73029, -74.00048, "Manhattan"],
    ["Broadway", [350, 599, 1515], "New York", "NY", "10013", 40.71782, -74.00244, "Manhattan"],
    ["Park Avenue", [250, 432], "New York", "NY", "10177", 40.75501, -73.97571, "Manhattan"],
    ["Bedford Avenue", [188, 455], "New York", "NY", "11249", 40.71748, -73.95862, "Brooklyn"],
    ["Atlantic Avenue", [139, 620], "New York", "NY", "11217", 40.68383, -73.97597, "Brooklyn"],
    ["Steinway Street", [25, 310], "New York", "NY", "11103", 40.76226, -73.91831, "Queens"],
    ["Grand Concourse", [900, 1425], "New York", "NY", "10451", 40.82693, -73.92242, "The Bronx"],
    ["Richmond Terrace", [10, 78], "New York", "NY", "10301", 40.64316, -74.07714, "Staten Island"],
    ["Maple Street", [7, 742], "Springfield", "IL", "62704", 39.78172, -89.65015],
    ["Oak Street", [12, 101], "Chicago", "IL", "60610", 41.90098, -87.62904],
    ["North Clark Street", [1060, 3600], "Chicago", "IL", "60613", 41.94744, -87.65605],
    ["Main Street", [1, 55, 400], "Springfield", "IL", "62701", 39.79996, -89.64371],
    ["Elm Street", [14, 230], "Somerville", "MA", "02144", 42.39564, -71.1218],
    ["Newbury Street", [44, 279], "Boston", "MA", "02116", 42.35073, -71.08085],
    ["Washington Street", [80, 725], "Boston", "MA", "02111", 42.35023, -71.06289],
    ["South Congress Avenue", [1300, 2301], "Austin", "TX", "78704", 30.2452, -97.7517],
    ["Desert View Road", [], "Marfa", "TX", undefined, 30.30947, -104.02064],
    ["Sunset Boulevard", [6121, 8801], "Los Angeles", "CA", "90028", 34.09811, -118.3268],
    ["South Spring Street", [215, 453], "Los Angeles", "CA", "90013", 34.04772, -118.24879],
    ["Valencia Street", [766, 1010], "San Francisco", "CA", "94110", 37.75987, -122.42146],
    ["Pine Street", [300, 1516], "Seattle", "WA", "98101", 47.61107, -122.33627],
    ["Ocean Drive", [820, 1144], "Miami Beach", "FL", "33139", 25.77936, -80.13131],
    ["Cherry Creek Road", [18, 90], "Denver", "CO", "80206", 39.71712, -104.95316],
    ["Pennsylvania Avenue Southeast", [301, 660], "Washington", "DC", "20003", 38.88634, -76.99964],
    ["Old Mill Road", [], "Woodstock", "NY", "12498", 42.04092, -74.11819],
    ["Saguaro Lane", [9, 31], "Tucson", "AZ", "85705", 32.25216, -110.98245],
  ],
  PR: [
    ["Calle de la Fortaleza", [52, 207], "San Juan", "PR", "00901", 18.46428, -66.11744],
    ["Calle Loíza", [1750, 2050], "San Juan", "PR", "00911", 18.45082, -66.05223],
    ["Avenida Hostos", [101, 420], "Ponce", "PR", "00717", 18.00257, -66.61545],
  ],
  CA: [
    ["Queen Street West", [260, 1214], "Toronto", "ON", "M5V 1Z8", 43.64993, -79.39102],
    ["Bloor Street East", [120, 345], "Toronto", "ON", "M4W 3L4", 43.67113, -79.38023],
    ["Robson Street", [800, 1155], "Vancouver", "BC", "V6E 1B5", 49.28498, -123.12436],
  ],
  IL: [
    ["Rothschild Boulevard", [16, 45], "Tel Aviv-Yafo", "TA", "6688119", 32.06359, 34.77276],
    ["Dizengoff Street", [99, 171], "Tel Aviv-Yafo", "TA", "6346101", 32.07933, 34.77386],
  ],
  GB: [["Marylebone Lane", [11, 54], "London", "ENG", "W1U 2NU", 51.51632, -0.15002]],
};

export const STREETS: Street[] = Object.entries(byCountry).flatMap(([country, rows]) =>
  rows.map(([name, numbers, city, state, zip, latitude, longitude, borough], index) => ({
    id: `${country.toLowerCase()}-${index + 1}`,
    name,
    numbers,
    city,
    borough,
    state,
    country,
    zip,
    latitude,
    longitude,
  })),
);
