// @vitest-environment jsdom
import { createHash } from "node:crypto";
import { readFileSync } from "node:fs";
import { render, renderHook } from "@testing-library/react";
import { afterEach, describe, expect, it } from "vitest";
import { Icon, MavuIcon, useIconScale } from "./icon";
import { ICON_GLYPH_MAP, iconCharacter, TAB_ICON_CODE_POINTS } from "./icon-glyph-map";

const setFontScale = (fontScale: number) => __phone.window.set({ fontScale });
// The window is shared, so a font scale set by one test would otherwise change the sizes in the
// next.
afterEach(() => __phone.window.reset());

/** Reads a TrueType font's character map (format 4): code point to glyph number. */
function readCharacterMap(font: Buffer): Map<number, number> {
  // Finds a table's byte offset in the font's directory, which starts at byte 12 with 16 bytes to
  // an entry: the tag comes first and the offset 8 bytes in. The number of entries is at byte 4.
  const table = (tag: string) => {
    for (let entry = 12; entry < 12 + font.readUInt16BE(4) * 16; entry += 16) {
      if (font.toString("latin1", entry, entry + 4) === tag) return font.readUInt32BE(entry + 8);
    }
    throw new Error(`No table ${tag}`);
  };
  const cmap = table("cmap");
  // Each 8-byte record holds its subtable's offset in its last four bytes, counted from the start
  // of the cmap table, hence the addition.
  const subtables = Array.from({ length: font.readUInt16BE(cmap + 2) }, (_, index) =>
    font.readUInt32BE(cmap + 8 + index * 8),
  ).map((offset) => cmap + offset);
  const start = subtables.find((subtable) => font.readUInt16BE(subtable) === 4);
  if (start === undefined) throw new Error("No character map of format 4");
  // The format stores twice the number of segments, which is the byte length of each of its
  // parallel arrays of 16-bit values. That is why the loop steps by 2 and uses the segment
  // directly as a byte offset.
  const doubledCount = font.readUInt16BE(start + 6);
  const characters = new Map<number, number>();
  for (let segment = 0; segment < doubledCount; segment += 2) {
    const end = font.readUInt16BE(start + 14 + segment);
    // Two padding bytes separate the end codes from the start codes, so this array begins at 16
    // plus one array length rather than 14.
    const first = font.readUInt16BE(start + 16 + doubledCount + segment);
    const delta = font.readUInt16BE(start + 16 + 2 * doubledCount + segment);
    const rangeAt = start + 16 + 3 * doubledCount + segment;
    const range = font.readUInt16BE(rangeAt);
    // The format closes with a segment for 0xffff, which stands for no character and is left out.
    for (let code = first; code <= end && code !== 0xffff; code++) {
      // A nonzero range is a byte distance measured from the position of the range field itself,
      // not from the start of the table.
      const glyph = range ? font.readUInt16BE(rangeAt + range + (code - first) * 2) : code + delta;
      // Deltas count modulo 65536. Code 0xe900 with a delta of 0x1703 adds up to 0x10003, and the
      // mask turns that into glyph 3.
      characters.set(code, glyph & 0xffff);
    }
  }
  return characters;
}

describe("the icon font", () => {
  const font = readFileSync("assets/fonts/MavuIcons.ttf");

  it("is the one compiled for this map", () => {
    // Fails when either the font file or the recorded digest changes without the other.
    expect(createHash("sha256").update(font).digest("hex")).toBe(ICON_GLYPH_MAP.font.h);
  });

  it("holds a glyph for every layer of every icon", () => {
    const characters = readCharacterMap(font);
    const codePoints = [
      ...Object.values(ICON_GLYPH_MAP.icons).flatMap(([, layers]) => layers.map(([codePoint]) => codePoint)),
      ...Object.values(TAB_ICON_CODE_POINTS),
    ];
    // Glyph 0 is the font's "missing" glyph, so a code point mapped to it counts as absent, like
    // one that isn't in the map at all.
    expect(codePoints.filter((codePoint) => !characters.get(codePoint))).toEqual([]);
  });

  // Pins positions along the list, so that an insertion or an added layer is noticed.
  // "content-copy" has 24 names before it, one of them with two layers, which makes 25 code points
  // and puts it at 0xe900 + 0x19 = 0xe919.
  it("keeps the published code points", () => {
    const first = (name: keyof typeof ICON_GLYPH_MAP.icons) => iconCharacter(name).character.codePointAt(0);
    expect([
      first("add-contact"),
      first("content-copy"),
      first("mavu-logo"),
      first("stickers"),
      first("x"),
    ]).toEqual([0xe900, 0xe919, 0xe94e, 0xe96e, 0xe98b]);
  });
});

describe("an icon's size", () => {
  // For an icon of 24, scaling is off by default and turns on with allowFontScaling or a maximum.
  // The maximum caps the result: 1.5 would give 36 and is held at 24, while 0.85 gives 20.4 and
  // passes. It also shrinks an icon that does not scale, from 24 to 20, and of two limits the
  // tighter one wins, here the height of 18.
  it.each([
    { fontScale: 1.3, drawn: 24 },
    { fontScale: 1.3, allowFontScaling: true, drawn: 31.2 },
    { fontScale: 1.5, maxDimensions: 24, drawn: 24 },
    { fontScale: 0.85, maxDimensions: 24, drawn: 20.4 },
    { fontScale: 1, allowFontScaling: false, maxDimensions: 20, drawn: 20 },
    { fontScale: 2, maxDimensions: { width: 30, height: 18 }, drawn: 18 },
  ])("is $drawn px for $allowFontScaling, $maxDimensions at a font scale of $fontScale", (given) => {
    setFontScale(given.fontScale);
    const { result } = renderHook(() => useIconScale(given.allowFontScaling, given.maxDimensions, 24));
    // The hook returns a factor, so it is multiplied by the base size again; the comparison is
    // approximate because the factors are fractions.
    expect(result.current * 24).toBeCloseTo(given.drawn, 5);
  });

  // With a size of 0 there is no meaningful ratio to the maximum, so the font scale of 2 has to
  // come back unchanged.
  it("has no limit where there is nothing to draw", () => {
    setFontScale(2);
    expect(renderHook(() => useIconScale(undefined, 24, 0)).result.current).toBe(2);
  });
});

describe("an icon's colours", () => {
  // Collects the colours in document order, which the tests below expect to be the layer order,
  // bottom first. The DOM reports them as rgb(), so "#E8E6E5" reads as 232, 230, 229.
  const colors = (element: HTMLElement) =>
    [...element.querySelectorAll<HTMLElement>("[dir]")].map((glyph) => glyph.style.color);

  it("are one for each layer, its own unless others are given", () => {
    const { container, rerender } = render(<MavuIcon name="backspace" />);
    expect(colors(container)).toEqual(["rgb(232, 230, 229)", "rgb(55, 53, 50)"]);
    rerender(<MavuIcon name="backspace" color={["#ff0000", "#0000ff"]} />);
    expect(colors(container)).toEqual(["rgb(255, 0, 0)", "rgb(0, 0, 255)"]);
  });

  it("follow a single colour", () => {
    const { container } = render(<Icon name="x" color="#ff0000" />);
    expect(colors(container)).toEqual(["rgb(255, 0, 0)"]);
  });
});
