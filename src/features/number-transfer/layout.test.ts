import { expect, it } from "vitest";
import { getVisibleParts } from "./layout";

const HEIGHTS = { title: 60, select: 80, number: 90, button: 56 };
const SPACING = { elementsGap: 12, titlePaddingTop: 20, titlePaddingBottom: 17 };

it.each([
  [385, true, true],
  [326, false, true],
  // Below what is left of the title, the button would lie on the number.
  [270, false, false],
])("in a height of %i shows the title: %s, and the choice of the provider: %s", (available, title, select) =>
  expect(getVisibleParts(available, HEIGHTS, SPACING)).toEqual({ title, select }),
);
