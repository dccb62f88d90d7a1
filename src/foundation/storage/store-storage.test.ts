import { expect, it } from "vitest";
import { mergeStored } from "./store-storage";

const own = {
  size: 1,
  ids: ["a"],
  link: null as string | null,
  reply: { text: "Hi", shown: true },
  counts: {} as Record<string, number>,
  act: () => {},
};

it.each<[what: string, stored: unknown, expected: object]>([
  [
    "what fits",
    { size: 2, ids: [], link: "/x", reply: { text: "Yo" }, counts: { a: 1 } },
    { size: 2, ids: [], link: "/x", reply: { text: "Yo", shown: true }, counts: { a: 1 } },
  ],
  ["nothing of another kind", { size: "2", ids: { 0: "b" }, reply: null, counts: [], act: 1 }, {}],
  ["a part of a record", { reply: { text: 7, shown: false } }, { reply: { text: "Hi", shown: false } }],
  ["nothing of a page", "<html>", {}],
  ["nothing where nothing is stored", undefined, {}],
])("takes over %s", (_what, stored, expected) => {
  expect(mergeStored(stored, own)).toEqual({ ...own, ...expected });
});
