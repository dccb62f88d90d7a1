import { expect, it } from "vitest";
import { turn } from "./in-turn";

it("works for one asker after the other, however much the first one wants", async () => {
  const worked: string[] = [];
  const pieces = ["a1", "a2", "a3", "a4", "b1", "c1"];
  await Promise.all(pieces.map((piece) => turn(piece.charAt(0)).then(() => worked.push(piece))));
  expect(worked).toEqual(["a1", "a2", "b1", "c1", "a3", "a4"]);
});
