// @vitest-environment jsdom
import { act, cleanup, render, screen } from "@testing-library/react";
import { afterEach, describe, expect, it } from "vitest";
import { cn } from "./cn";
import {
  getCappedTextStyle,
  resolveFontMultiplier,
  SCALING,
  Text,
  type TypographyVariant,
  textVariants,
} from "./text";

afterEach(() => {
  cleanup();
  // The font scale is set on a window that the tests share, so without the reset a scale of 2
  // would carry over into the next test.
  __phone.window.reset();
});

describe("cn", () => {
  it.each([
    ["bg-neutral-weak", "bg-brand-stronger-enabled", "bg-brand-stronger-enabled"],
    ["text-body2-normal", "text-neutral-strong", "text-body2-normal text-neutral-strong"],
    ["text-neutral-strong", "text-body2-normal", "text-neutral-strong text-body2-normal"],
    ["text-body2-normal", "text-caption1-normal", "text-caption1-normal"],
    ["text-onbrand-stronger", "text-icon-neutral-weak", "text-icon-neutral-weak"],
    ["shadow-light", "shadow-none", "shadow-none"],
    ["rounded-full", "rounded-2.5xl", "rounded-2.5xl"],
    ["z-10", "z-toast", "z-toast"],
  ])("joins %s and %s", (first, second, joined) => {
    // The second class arrives nested in an array and an object, so flattening is tested along
    // with merging. The null and the false "p-4" must leave no trace.
    expect(cn(first, [null, { [second]: true, "p-4": false }])).toBe(joined);
  });
});

it("gives an unknown variant no typography", () => {
  expect(textVariants()).toBe("shrink text-body2-normal");
  expect(textVariants({ variant: "unheardOf" as TypographyVariant })).toBe("shrink");
});

// The size cap is divided by the base size: 22 / 16 = 1.375, while 12 / 16 would shrink the text
// and is raised to 1. A multiplier wins over the size cap, 0 lifts the cap, and null counts as not
// given, which leaves the variant's own.
it.each([
  [undefined, 22, 1.375],
  [undefined, 12, 1],
  [2, 12, 2],
  [0, 22, undefined],
  [null, undefined, SCALING.body2Normal.multiplier],
])("a cap of factor %s and %s px lets a 16 px text grow by %s", (multiplier, maxFontSize, grown) => {
  expect(resolveFontMultiplier(multiplier, maxFontSize, SCALING.body2Normal)).toBe(grown);
});

// At scale 2 the size would be 32 and is cut to 22, so the line height grows by 22 / 16 to 27.5;
// with a maximum it is rounded to 28 first and then cut to 26. At 0.85 the text shrinks but its
// line height stays 20.
it.each([
  [1, undefined, 16, 20],
  [1.2, undefined, 19.2, 24],
  [2, undefined, 22, 27.5],
  [0.85, undefined, 13.6, 20],
  [2, 26, 22, 26],
])("at font scale %s a capped text measures as told", (fontScale, maxLineHeight, fontSize, lineHeight) => {
  const style = getCappedTextStyle({
    fontScale,
    fontSize: 16,
    lineHeight: 20,
    maxFontSize: 22,
    maxLineHeight,
  });
  expect(style).toEqual({ fontSize, lineHeight: expect.closeTo(lineHeight), includeFontPadding: false });
});

it("follows the phone's font scale in a browser, up to its cap", () => {
  render(
    <>
      <Text maxFontSize={20}>capped</Text>
      <Text allowFontScaling={false}>fixed</Text>
      <Text style={{ fontSize: 10 }} maxFontSizeMultiplier={3}>
        sized
      </Text>
    </>,
  );
  // Set after the first render, so the texts must follow while mounted. The caps then give 20 / 16
  // = 1.25 for the first text and 1 for the fixed one, and a cap of 3 lets the third double from
  // 10 to 20 px.
  act(() => __phone.window.set({ fontScale: 2 }));
  const scaleOf = (text: string) => screen.getByText(text).style.getPropertyValue("--font-scale");
  expect([scaleOf("capped"), scaleOf("fixed")]).toEqual(["1.25", "1"]);
  expect(screen.getByText("sized").style.fontSize).toBe("20px");
});
