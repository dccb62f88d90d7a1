import { expect, it } from "vitest";
import { applyColorFilters } from "./color-filters";

const fill = (nm: string) => ({ ty: "fl", nm, c: { a: 0, k: [0, 0, 0, 1] } });
const source = {
  layers: [
    {
      nm: "disc",
      ty: 4,
      shapes: [{ ty: "gr", nm: "Group", it: [{ ty: "tm" }, fill("inner"), fill("outer")] }],
    },
    { nm: "check", ty: 4, shapes: [{ ty: "st", nm: "Stroke", c: { a: 1, k: [{ t: 0, s: [1, 1, 1, 1] }] } }] },
  ],
};

it("paints the fills and strokes under a path, and leaves the document it was given as it is", () => {
  const before = structuredClone(source);
  const painted = applyColorFilters(source, [
    { keypath: "disc.Group.outer", color: "#FF0000" },
    { keypath: "check", color: "rgba(0,255,0,0.5)" },
    { keypath: "unknown", color: "#0000FF" },
  ]);
  expect(painted).toEqual({
    layers: [
      {
        nm: "disc",
        ty: 4,
        shapes: [
          {
            ty: "gr",
            nm: "Group",
            it: [{ ty: "tm" }, fill("inner"), { ty: "fl", nm: "outer", c: { a: 0, k: [1, 0, 0, 1] } }],
          },
        ],
      },
      { nm: "check", ty: 4, shapes: [{ ty: "st", nm: "Stroke", c: { a: 0, k: [0, 1, 0, 1] } }] },
    ],
  });
  expect(source).toEqual(before);
});
