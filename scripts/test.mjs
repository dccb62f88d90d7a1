// `npm test`: all checks on a fresh machine, the quick ones side by side.
import { spawn } from "node:child_process";
import { mkdirSync } from "node:fs";
import path from "node:path";
import { bundle, ENV, fail, installBrowser, installPackages, LOCAL, ROOT, run } from "./machine.mjs";

installPackages();
installBrowser();
mkdirSync(LOCAL, { recursive: true });
if (!run("tsx", ["scripts/catalog.mts"])) fail("The texts could not be gathered.");

const checks = {
  types: ["tsc", []],
  lint: ["biome", ["check"]],
  "imports between folders": ["tsx", ["scripts/imports.mts"]],
  "unit and integration tests": ["vitest", ["run"]],
  "web bundle": bundle("web", "dist/journeys", "development"),
  "Android bundle": bundle("android", "dist/android", "production"),
};

/** Runs one check, its output held back so that those side by side don't mix. */
function check(name, [program, args, env = {}]) {
  const from = Date.now();
  return new Promise((resolve) => {
    const child = spawn(path.join(ROOT, "node_modules/.bin", program), args, {
      cwd: ROOT,
      env: { ...ENV, FORCE_COLOR: "0", ...env },
    });
    let output = "";
    child.stdout.on("data", (data) => (output += data));
    child.stderr.on("data", (data) => (output += data));
    child.on("close", (code) => {
      const passed = code === 0;
      console.log(`${passed ? "passed" : "FAILED"}  ${name}  (${Math.round((Date.now() - from) / 1000)} s)`);
      if (!passed || /tests|journeys/.test(name))
        console.log(
          output
            .trim()
            .split("\n")
            .slice(passed ? -8 : -200)
            .join("\n"),
        );
      resolve(passed);
    });
  });
}

const results = await Promise.all(
  Object.entries(checks)
    .slice(0, -1)
    .map((entry) => check(...entry)),
);
results.push(await check("Android bundle", checks["Android bundle"]));
results.push(
  results.at(-2) &&
    (await check("browser journeys", ["vitest", ["run", "--config", "tests/journeys/vitest.config.mts"]])),
);

const failed = results.filter((passed) => !passed).length;
console.log(`\n${results.length - failed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
