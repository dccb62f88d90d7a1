import { expect, it } from "vitest";
import { hasMoreBelow } from "./statement-panel";

it.each([
  ["unmeasured", 0, 0, 0, false],
  ["fits", 300, 302, 0, false],
  ["is longer", 300, 400, 0, true],
  ["is pulled beyond its top", 300, 400, -50, true],
  ["stands just above its end", 300, 400, 97, true],
  ["is at its end", 300, 400, 98, false],
  ["is pulled beyond its end", 300, 400, 150, false],
])("fades the edge of a statement that %s: %i of %i at %i", (_, viewport, content, offset, shows) => {
  expect(hasMoreBelow(viewport, content, offset)).toBe(shows);
});
