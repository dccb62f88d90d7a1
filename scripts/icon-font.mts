/**
 * Compiles the drawings in assets/icons into the icon fonts: `npm run icon-font` after a drawing has changed.
 * Each `<path>` of a drawing is one glyph, the bottom layer first; the tab bar's icons follow the named ones.
 */
import { createHash } from "node:crypto";
import { readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { Readable } from "node:stream";
import { text } from "node:stream/consumers";
import svg2ttf from "svg2ttf";
import { SVGIcons2SVGFontStream } from "svgicons2svgfont";
import { ICON_GLYPH_MAP, type IconGlyph, TAB_ICON_CODE_POINTS } from "../src/design-system/icon-glyph-map.ts";
import { WORDMARK_GLYPH_MAP } from "../src/design-system/wordmark-glyph-map.ts";

const root = join(import.meta.dirname, "..");

interface Glyph {
  name: string;
  codePoint: number;
  drawing: string;
}

function layersOf(file: string, codePoints: readonly number[]): Glyph[] {
  const drawing = readFileSync(join(root, "assets/icons", `${file}.svg`), "utf8");
  const paths = drawing.match(/<path\b[^>]*\/>/g) ?? [];
  if (paths.length !== codePoints.length) {
    throw new Error(`${file}.svg has ${paths.length} paths, its icon has ${codePoints.length} layers`);
  }
  return codePoints.map((codePoint, index) => ({
    name: index === 0 ? file : `${file}-${index + 1}`,
    codePoint,
    drawing: drawing.replace(/<path\b[^>]*\/>/g, (path) => (path === paths[index] ? path : "")),
  }));
}

const namedGlyphs = (icons: Record<string, IconGlyph>): Glyph[] =>
  Object.entries(icons).flatMap(([name, [, layers]]) =>
    layersOf(
      name,
      layers.map(([codePoint]) => codePoint),
    ),
  );

async function compile({ f: fontName, u: unitsPerEm }: { f: string; u: number }, glyphs: Glyph[]) {
  const font = new SVGIcons2SVGFontStream({
    fontName,
    fontHeight: unitsPerEm,
    // The middle of an icon lies at the middle of a capital letter, for icons that stand in a line of text.
    descent: unitsPerEm / 8,
    normalize: true,
  });
  const svgFont = text(font);
  for (const { name, codePoint, drawing } of glyphs) {
    font.write(
      Object.assign(Readable.from([drawing]), {
        metadata: { name: name.replace("tabs/", ""), unicode: [String.fromCodePoint(codePoint)] },
      }),
    );
  }
  font.end();
  // A fixed date: the same drawings always make the same file.
  const file = Buffer.from(svg2ttf(await svgFont, { ts: 0 }).buffer);
  writeFileSync(join(root, `assets/fonts/${fontName}.ttf`), file);
  console.log(`${fontName}: ${glyphs.length} glyphs, ${file.length} bytes`);
  return file;
}

const icons = await compile(ICON_GLYPH_MAP.font, [
  ...namedGlyphs(ICON_GLYPH_MAP.icons),
  ...Object.entries(TAB_ICON_CODE_POINTS).flatMap(([name, codePoint]) =>
    layersOf(`tabs/${name}`, [codePoint]),
  ),
]);
await compile(WORDMARK_GLYPH_MAP.font, namedGlyphs(WORDMARK_GLYPH_MAP.icons));

const digest = createHash("sha256").update(icons).digest("hex");
writeFileSync(
  join(root, "src/design-system/icon-font-digest.ts"),
  `/** Written by scripts/icon-font.mts. */\nexport const FONT_DIGEST = "${digest}";\n`,
);
