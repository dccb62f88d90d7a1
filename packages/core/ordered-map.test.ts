import { expect, it } from "vitest";
import { OrderedMap } from "./ordered-map";

const filled = (count: number) =>
  OrderedMap.from(Array.from({ length: count }, (_, i) => [`k${i}`, i] as const));

it("keeps the order of insertion over many chunks, through replacement and removal", () => {
  let map = OrderedMap.empty<number>();
  for (let i = 0; i < 300; i++) map = map.set(`k${i}`, i);
  map = map.set("k130", -1).delete("k5");
  expect(map.size).toBe(299);
  expect([...map.keys()].slice(3, 7)).toEqual(["k3", "k4", "k6", "k7"]);
  expect([map.get("k130"), map.at(129), map.get("k5"), map.last]).toEqual([-1, -1, undefined, 299]);
});

it("never shows a map what was added to its descendants, even when two branch off it", () => {
  const base = filled(128);
  const left = base.set("new", 1);
  const right = base.set("other", 2).set("new", 3);
  expect(base.has("new")).toBe(false);
  expect([left.get("new"), left.has("other"), left.size]).toEqual([1, false, 129]);
  expect([right.get("new"), right.get("other"), right.size]).toEqual([3, 2, 130]);
  expect([...base.keys()]).toHaveLength(128);
});

it("selects values, looking again only at the part that has changed", () => {
  let looks = 0;
  const selectEven = OrderedMap.selection<number>((value) => {
    looks++;
    return value % 2 === 0;
  });
  const map = filled(300);
  const even = selectEven(map);
  expect([even.size, even.at(0), even.at(64), even.at(149), even.at(150), even.at(-1)]).toEqual([
    150,
    0,
    128,
    298,
    undefined,
    undefined,
  ]);
  looks = 0;
  expect(selectEven(map.set("new", 400)).at(150)).toBe(400);
  expect(looks).toBeLessThan(60);
});

it("tells what differs from an older map: what was revised, added, and moved by a removal", () => {
  const before = filled(300);
  const after = before.set("k200", -1).set("new", 0);
  expect(after.differencesFrom(before)).toEqual([
    { key: "k200", value: -1, place: 200 },
    { key: "new", value: 0, place: 300 },
  ]);
  expect(before.delete("k298").differencesFrom(before)).toEqual([{ key: "k299", value: 299, place: 298 }]);
});
