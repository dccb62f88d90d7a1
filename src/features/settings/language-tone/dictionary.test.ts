import { expect, it } from "vitest";
import { commitWord, typeWord } from "./dictionary";

const WORDS = ["hello", "Torres"];

it.each([
  ["Grand", { input: "Grand" }],
  ["Grand ", { input: "", words: ["Grand", ...WORDS] }],
  ["Grand,", { input: "", words: ["Grand", ...WORDS] }],
  ["New York, ", { input: "", words: ["New York", ...WORDS] }],
  ["Hello ", { input: "", words: ["Hello", ...WORDS] }],
  ["hello ", { input: "" }],
  [", ", { input: "before" }],
  ["", { input: "" }],
])("typing %j", (text, entry) => expect(typeWord(text, "before", WORDS)).toEqual(entry));

it("takes a phrase whole, and nothing of nothing", () => {
  expect(commitWord("a, b", [])).toEqual({ input: "", words: ["a, b"] });
  expect(commitWord(" , ", WORDS)).toEqual({ input: "" });
});
