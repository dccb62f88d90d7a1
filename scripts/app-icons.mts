/** Draws the app's icons, for the phone and for its own screens: `npx tsx scripts/app-icons.mts` after a change here. */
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

/** The bubble's height in an adaptive icon, of which launchers may show only the middle two thirds. */
const ADAPTIVE = 40;

/** An icon as it lies on a home screen, with room for its shadow. */
const onHomeScreen = (content: string) =>
  `<clipPath id="tile"><rect width="100" height="100" rx="24"/></clipPath>
  <svg x="${(28 / 136) * 100}" y="${(16 / 136) * 100}" width="${(80 / 136) * 100}" height="${(80 / 136) * 100}"
    viewBox="0 0 100 100" overflow="visible" style="filter: drop-shadow(0 8px 12px rgb(0 0 0 / 0.22))">
    <g clip-path="url(#tile)">${content}</g></svg>`;

/** The icon from the time when the app was called Quendo. */
const formerIcon = `<defs><linearGradient id="former" x1="0" y1="0" x2="1" y2="1">
    <stop offset="0" stop-color="#2bb6a3"/><stop offset="1" stop-color="#0b6f78"/></linearGradient></defs>
  <rect width="100" height="100" fill="url(#former)"/>
  <g fill="none" stroke="#fff" stroke-width="11" stroke-linecap="round">
    <circle cx="49" cy="48" r="22"/><path d="M57 57 L73 73"/></g>`;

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
  "../images/rebrand-mavu-app-icon": { size: 408, content: onHomeScreen(ground + bubble(58, "#fff")) },
  "../images/rebrand-quendo-app-icon": { size: 408, content: onHomeScreen(formerIcon) },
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
