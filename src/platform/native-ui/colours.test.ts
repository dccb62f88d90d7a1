import { expect, it } from "vitest";
import { rgbaToAndroidHex, rgbaToComposeModifierHex } from "./colours";

it.each([
  ["rgba(255,0,0,0.5)", "#80FF0000", "#FF000080"],
  ["rgb(18, 52, 86)", "#FF123456", "#123456FF"],
  ["rgba(300,-5,0,2)", "#FFFF0000", "#FF0000FF"],
  ["rgb(18)", "#FF120000", "#120000FF"],
  ["#E8E6E5", "#E8E6E5", "#E8E6E5"],
  ["white", "white", "white"],
])("turns %j into %j and %j", (colour, android, compose) => {
  expect(rgbaToAndroidHex(colour)).toBe(android);
  expect(rgbaToComposeModifierHex(colour)).toBe(compose);
});
