/** Draws the pictures by which a phone knows the app into assets/app: `npx tsx scripts/app-icons.mts` after a change here. */
import { mkdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { launchBrowser } from "../harness/browser.ts";
import { palette } from "../src/design-system/tokens/palette.ts";

const root = join(import.meta.dirname, "..");
const logo = readFileSync(join(root, "assets/icons/mavu-logo.svg"), "utf8");
const [, left = "0", top = "0", width = "1", height = "1"] =
  /viewBox="(\S+) (\S+) (\S+) (\S+)"/.exec(logo) ?? [];
const shape = / d="([^"]+)"/.exec(logo)?.[1];

const { primary } = palette;
const ground = `<defs><linearGradient id="ground" x1="0.1" y1="0" x2="0.9" y2="1">
    <stop offset="0" stop-color="${primary[400]}"/><stop offset="0.45" stop-color="${primary[600]}"/>
    <stop offset="1" stop-color="${primary[700]}"/></linearGradient></defs>
  <rect width="100" height="100" fill="url(#ground)"/>`;

/** The speech bubble in the middle, so many hundredths of the picture high. */
function bubble(size: number, colour: string): string {
  const scale = size / Number(height);
  const x = 50 - (Number(left) + Number(width) / 2) * scale;
  const y = 50 - (Number(top) + Number(height) / 2) * scale;
  return `<path transform="translate(${x} ${y}) scale(${scale})" fill="${colour}" fill-rule="evenodd" d="${shape}"/>`;
}

/** Launchers cut an adaptive icon to any form within its middle two thirds. */
const ADAPTIVE = 40;

const PICTURES: Record<string, { size: number; content: string }> = {
  icon: { size: 1024, content: ground + bubble(58, "#fff") },
  "adaptive-background": { size: 1024, content: ground },
  "adaptive-foreground": { size: 1024, content: bubble(ADAPTIVE, "#fff") },
  "adaptive-monochrome": { size: 1024, content: bubble(ADAPTIVE, "#fff") },
  favicon: {
    size: 96,
    content: `<clipPath id="round"><rect width="100" height="100" rx="24"/></clipPath>
    <g clip-path="url(#round)">${ground + bubble(66, "#fff")}</g>`,
  },
  notification: { size: 96, content: bubble(88, "#fff") },
  splash: { size: 1024, content: bubble(50, primary[600]) },
  "splash-dark": { size: 1024, content: bubble(50, primary[400]) },
};

const folder = join(root, "assets/app");
mkdirSync(folder, { recursive: true });
const browser = await launchBrowser();
for (const [name, { size, content }] of Object.entries(PICTURES)) {
  const page = await browser.newPage({ viewport: { width: size, height: size } });
  await page.setContent(
    `<style>body { margin: 0 } svg { display: block }</style>
     <svg xmlns="http://www.w3.org/2000/svg" width="${size}" height="${size}" viewBox="0 0 100 100">${content}</svg>`,
  );
  await page.screenshot({ path: join(folder, `${name}.png`), omitBackground: true });
  await page.close();
}
await browser.close();
