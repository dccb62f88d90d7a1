import { hashKey, QueryClient, type QueryKey } from "@tanstack/react-query";
import { bench, describe } from "vitest";
import { createQueryPersister } from "#/src/api/persister";

const many = <Item>(count: number, item: (index: number) => Item): Item[] =>
  Array.from({ length: count }, (_, i) => item(i));
const text = "A few words as a voicemail or a company's description holds them. ".repeat(6);

/** What a busy user has after a year: a long history, a full voice mailbox and the whole directory. */
const QUERIES: [QueryKey, unknown][] = [
  [["getUser"], { id: "u", name: "Robin Ellis", settings: {}, carriers_info: many(3, (id) => ({ id })) }],
  [["getSettings"], { personal_dictionary: many(50, (index) => `word ${index}`) }],
  [
    ["getRecentCalls"],
    many(300, (group) => ({
      phone_number: `+1212555${group}`,
      calls: many(5, (call) => ({
        call_sid: `${group}-${call}`,
        direction: "inbound",
        start_time: "2026-01-01T00:00:00Z",
        duration: call,
        other_side_city: "Chicago",
        other_side_state: "IL",
      })),
    })),
  ],
  [
    ["voicemailsList"],
    {
      pages: many(5, () => ({
        data: many(20, (id) => ({ id, from: "+12125550100", transcription_text: text })),
      })),
    },
  ],
  [
    ["serviceProviders", "v2"],
    many(500, (id) => ({
      id,
      name: `Company ${id}`,
      description: text,
      phone_numbers: many(3, (number) => ({ number })),
    })),
  ],
];

const stored = QUERIES.map(([queryKey, data]): [string, string] => {
  const queryHash = hashKey(queryKey);
  return [
    `rq-${queryHash}`,
    JSON.stringify({ queryKey, queryHash, state: { data, dataUpdatedAt: 1 }, buster: "" }),
  ];
});
const items = new Map(stored);

const persister = createQueryPersister({
  getItem: (key) => items.get(key) ?? null,
  setItem: () => {},
  removeItem: () => {},
  entries: () => stored,
});

describe("restoring the cache at start", () => {
  bench("the user, whom the splash waits for", async () => {
    await persister.retrieveQuery(hashKey(["getUser"]));
  });

  bench("every stored query", async () => {
    await persister.restoreQueries(new QueryClient());
  });
});
