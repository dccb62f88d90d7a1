import { expect, it } from "vitest";
import { getDialerDimensions } from "./dialer-dimensions";

it.each([
  [
    "a small phone",
    { width: 360, height: 640, topInset: 24, bottomInset: 80 },
    {
      valueContainerHeight: 115,
      bottomPadding: 136,
      buttonSize: 67,
      rowGap: 13,
      columnGap: 17,
      iconSize: 34,
      deleteIconSize: 34,
      digitSize: 30.15,
      subtitleSize: 9.2125,
    },
  ],
  [
    "a tall phone",
    { width: 400, height: 900, topInset: 40, bottomInset: 104 },
    { bottomPadding: 188, buttonSize: 80, rowGap: 16, columnGap: 20, iconSize: 40, digitSize: 36 },
  ],
  [
    "a tiny window",
    { width: 300, height: 450, topInset: 24, bottomInset: 80 },
    { bottomPadding: 88, buttonSize: 48, rowGap: 8, columnGap: 12 },
  ],
])("fits the keypad into %s", (_what, room, expected) => {
  const dimensions = getDialerDimensions({ ...room, fontScale: 1 });
  for (const [name, value] of Object.entries(expected))
    expect(dimensions[name as keyof typeof dimensions], name).toBeCloseTo(value);
});
