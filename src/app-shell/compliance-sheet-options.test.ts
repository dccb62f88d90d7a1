import { expect, it, vi } from "vitest";
import { getCompactDetent } from "./compliance-sheet-options";

vi.mock("#/src/design-system/stack", () => ({ formSheet: (options: object) => options }));
vi.mock("#/src/design-system/header", () => ({ HeaderTitleText: null }));

it.each([
  [undefined, 0.41],
  [0.85, 0.41],
  [1, 0.41],
  [2, 0.49],
  [3, 0.55],
])("gives texts of scale %s %s of the screen", (fontScale, detent) => {
  expect(getCompactDetent(fontScale)).toBeCloseTo(detent);
});
