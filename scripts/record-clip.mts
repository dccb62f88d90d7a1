import { spawn } from "node:child_process";
import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { Browser } from "playwright-core";

const root = join(import.meta.dirname, "..");
const FRAMES_PER_SECOND = 24;

/** A drawing of assets/icons to put into a clip's page. */
export const drawing = (icon: string) => readFileSync(join(root, "assets/icons", `${icon}.svg`), "utf8");

const fontFace = (weight: number, file: string) => `@font-face { font-family: Inter; font-weight: ${weight};
  src: url(data:font/ttf;base64,${readFileSync(join(root, "assets/fonts", file), "base64")}) }`;

export const FONT_FACES = [fontFace(400, "Inter-Regular.ttf"), fontFace(600, "Inter-SemiBold.ttf")].join(
  "\n",
);

interface Clip {
  /** Without its ending, in assets/videos. */
  name: string;
  width: number;
  height: number;
  seconds: number;
  /** Its script has a function `draw(second)`. */
  page: string;
}

/** Needs ffmpeg. */
export async function recordClip(browser: Browser, { name, width, height, seconds, page: content }: Clip) {
  const page = await browser.newPage({ viewport: { width, height } });
  await page.setContent(content);
  await page.evaluate("document.fonts.ready");
  const encoder = spawn(
    "ffmpeg",
    `-y -loglevel error -f image2pipe -framerate ${FRAMES_PER_SECOND} -i - -c:v libvpx-vp9 -pix_fmt yuv420p -crf 34 -b:v 0 assets/videos/${name}.webm`.split(
      " ",
    ),
    { cwd: root, stdio: ["pipe", "inherit", "inherit"] },
  );
  const encoded = new Promise((resolve) => encoder.on("close", resolve));
  for (let frame = 0; frame < FRAMES_PER_SECOND * seconds; frame++) {
    await page.evaluate(`draw(${frame / FRAMES_PER_SECOND})`);
    encoder.stdin.write(await page.screenshot());
  }
  encoder.stdin.end();
  await encoded;
  await page.close();
}
