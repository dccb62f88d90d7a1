// Plain JavaScript: it runs before anything is installed.
import { spawnSync } from "node:child_process";
import { existsSync } from "node:fs";
import path from "node:path";
import { fileURLToPath } from "node:url";

const ROOT = path.dirname(path.dirname(fileURLToPath(import.meta.url)));

/** The browser of `CHROMIUM_PATH` or on PATH, the one without windows first, else Playwright's own. */
export function findBrowser() {
  if (process.env.CHROMIUM_PATH) return process.env.CHROMIUM_PATH;
  for (const name of [
    "chromium-headless-shell",
    "chromium",
    "chromium-browser",
    "google-chrome",
    "google-chrome-stable",
  ]) {
    const found = spawnSync("which", [name], { encoding: "utf8" });
    if (found.status === 0) return found.stdout.trim();
  }
  if (!existsSync(path.join(ROOT, "node_modules/playwright-core"))) return undefined;
  const own = spawnSync(process.execPath, ["-p", "require('playwright-core').chromium.executablePath()"], {
    cwd: ROOT,
    encoding: "utf8",
  });
  return existsSync(own.stdout.trim()) ? own.stdout.trim() : undefined;
}
