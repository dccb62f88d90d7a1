import { expect, it } from "vitest";
import { places } from "./places";

interface Answer {
  status: string;
  predictions?: { structured_formatting: { main_text: string } }[];
  results?: {
    formatted_address: string;
    partial_match?: boolean;
    address_components: { types: string[] }[];
  }[];
}

const ask = async (path: string) => (await (await places().request(path)).json()) as Answer;
const geocode = (query: string) => ask(`/geocode/json?key=k&components=country:US&${query}`);

it.each([
  ["742 Map", "OK", ["742 Maple Street"]],
  ["742 Maple S", "OK", ["742 Maple Street"]],
  ["desert view", "OK", ["Desert View Road"]],
  ["12 Nowhere Lane", "ZERO_RESULTS", []],
  ["Calle Loiza", "ZERO_RESULTS", []],
])("suggests for %j within the country", async (input, status, texts) => {
  const answer = await ask(
    `/place/autocomplete/json?key=k&components=country:US&input=${encodeURIComponent(input)}`,
  );
  expect(answer.status).toBe(status);
  expect(answer.predictions?.map((each) => each.structured_formatting.main_text)).toEqual(texts);
});

it("suggests streets while only the house's number is there", async () => {
  const { predictions = [] } = await ask("/place/autocomplete/json?key=k&components=country:US&input=742");
  expect(predictions.length).toBeGreaterThan(1);
  for (const { structured_formatting: text } of predictions) expect(text.main_text).toMatch(/^742 \S/);
});

it("finds an address as written, marks what contradicts it, and names other countries", async () => {
  const [exact] = (await geocode("address=12 Oak St, Chicago, IL")).results ?? [];
  expect(exact).toMatchObject({ formatted_address: "12 Oak Street, Chicago, IL 60610, USA" });
  expect(exact).not.toHaveProperty("partial_match");
  expect((await geocode("address=12 Oak St, Gotham")).results?.[0]?.partial_match).toBe(true);
  expect((await geocode("address=11 Marylebone Lane, London")).results?.[0]?.formatted_address).toMatch(
    /Kingdom$/,
  );
});

it.each(["12 Oak St Apt 7c, Chicago, IL", "12 Oak St #7C, Chicago"])(
  "keeps the apartment of %j",
  async (text) => {
    const [found] = (await geocode(`address=${encodeURIComponent(text)}`)).results ?? [];
    expect(found).toMatchObject({
      formatted_address: "12 Oak Street #7C, Chicago, IL 60610, USA",
      address_components: expect.arrayContaining([
        { long_name: "7C", short_name: "7C", types: ["subpremise"] },
      ]),
    });
    expect(found).not.toHaveProperty("partial_match");
  },
);

it("knows what lies around a position, and needs a key", async () => {
  expect((await geocode("latlng=42.04,-74.118")).results?.[0]?.formatted_address).toMatch(/^Old Mill Road/);
  expect((await geocode("latlng=0,0")).status).toBe("ZERO_RESULTS");
  expect((await ask("/geocode/json?address=12 Oak St")).status).toBe("REQUEST_DENIED");
});
