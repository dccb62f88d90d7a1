// `npm test`: all checks on a fresh machine, the quick ones side by side.
import { spawn } from "node:child_process";
import { mkdirSync } from "node:fs";
import path from "node:path";
import { bundle, ENV, fail, installBrowser, installPackages, LOCAL, ROOT, run } from "./machine.mjs";

installPackages();
installBrowser();
mkdirSync(LOCAL, { recursive: true });
if (!run("tsx", ["scripts/catalog.mts"])) fail("The texts could not be gathered.");
if (!run("expo", ["customize", "tsconfig.json"])) fail("The app's addresses could not be gathered.");

/** As readable script, which is what the played phone runs. */
const SCRIPT = ["--no-bytecode", "--no-minify", "--source-maps"];
const checks = {
  types: ["tsc", []],
  lint: ["biome", ["check"]],
  "imports between folders": ["tsx", ["scripts/imports.mts"]],
  "what the phone's engine lacks": ["tsx", ["scripts/engine.mts"]],
  "unit and integration tests": ["vitest", ["run"]],
  "web bundle": bundle("web", "dist/journeys", "development"),
  "Android bundle": bundle("android", "dist/android-js", "development", ...SCRIPT),
  "production without developers' tools": ["tsx", ["scripts/production-bundle.mts"]],
};
/** Journeys through the app, each against the bundle that it is named with. */
const journeys = {
  "web bundle": ["browser journeys", "tests/journeys/vitest.config.mts"],
  "Android bundle": ["phone journeys", "tests/phone/vitest.config.mts"],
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
  Object.entries(checks).map(async ([name, command]) => [name, await check(name, command)]),
);
// They need the machine for themselves: what they wait for has to come in time.
const walks = results
  .filter(([name, passed]) => passed && journeys[name])
  .map(([name]) => journeys[name])
  .map(async ([name, config]) => [name, await check(name, ["vitest", ["run", "--config", config]])]);
results.push(...(await Promise.all(walks)));

const failed = results.filter(([, passed]) => !passed).length;
console.log(`\n${results.length - failed} passed, ${failed} failed`);
process.exit(failed ? 1 : 0);
