import { expect, it } from "vitest";
import { getTransparentColorStop } from "./header-layers";
import { buildTranscriptSearchMatches, splitAtMatches } from "./matches";

it.each([
  ["cafe", "Café, CAFÉ and café", [0, 6, 15]],
  ["É", "we", [1]],
  ["strasse", "Straße", []],
  ["aa", "aaaa", [0, 2]],
  ["aa", "aaa", [0]],
  ["  no ", "no, no, no", [0, 4, 8]],
  ["  ", "a b", []],
])("%j in %j", (query, text, places) => {
  const matches = buildTranscriptSearchMatches([{ id: "line", text }], query);
  expect(matches).toEqual(places.map((matchIndex) => ({ messageId: "line", matchIndex })));
});

it.each([
  ["cafe", "Le Café!", ["Le ", "[Café]", "!"]],
  // Written with the accent as a letter of its own.
  ["cafe", "Cafe\u0301 noir", ["[Cafe\u0301]", " noir"]],
  ["see", "🎉 See", ["🎉 ", "[See]"]],
  ["x", "none", ["none"]],
])("%j is marked in %j as it is written", (query, text, parts) => {
  expect(splitAtMatches(text, query).map(({ text, isMatch }) => (isMatch ? `[${text}]` : text))).toEqual(
    parts,
  );
});

it.each([
  ["rgb(10, 20, 30)", "rgba(10, 20, 30, 0)"],
  ["rgba(1, 2, 3, 0.5)", "rgba(1, 2, 3, 0)"],
  ["#A1B2C3", "#A1B2C300"],
  ["#abc", "transparent"],
  ["hsl(0, 0%, 0%)", "transparent"],
])("%s fades to %s", (color, stop) => {
  expect(getTransparentColorStop(color)).toBe(stop);
});
