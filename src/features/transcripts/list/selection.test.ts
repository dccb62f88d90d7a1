import { expect, it } from "vitest";
import {
  allSelection,
  emptySelection,
  getSelectedUids,
  replaceSelection,
  someSelection,
  toggleInSelection,
} from "./selection";

const LOADED = ["a", "b"];

it("a press chooses a transcript, a second one leaves it out again", () => {
  const chosen = toggleInSelection(emptySelection(), "a");
  expect(chosen).toEqual(someSelection(new Set(["a"])));
  expect(toggleInSelection(chosen, "a")).toEqual(emptySelection());
});

it("with all chosen, those not loaded yet stay chosen whatever the list reports", () => {
  const spared = allSelection(new Set(["far away"]));
  expect(replaceSelection(spared, LOADED, ["b"])).toEqual(allSelection(new Set(["far away", "a"])));
  const allSpared = LOADED.reduce(toggleInSelection, allSelection());
  expect(allSpared.mode).toBe("all");
  expect(getSelectedUids(allSpared, [...LOADED, "next page"])).toEqual(new Set(["next page"]));
});
