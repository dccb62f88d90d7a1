// `npm test`: all checks on a fresh machine.
import { spawn } from "node:child_process";
import { mkdirSync } from "node:fs";
import path from "node:path";
import { retriedIn } from "../harness/reporting.mjs";
import { bundle, ENV, fail, installBrowser, installPackages, LOCAL, ROOT, run } from "./machine.mjs";

installPackages();
installBrowser();
mkdirSync(LOCAL, { recursive: true });
if (!run("tsx", ["scripts/catalog.mts"])) fail("The texts could not be gathered.");
if (!run("expo", ["customize", "tsconfig.json"])) fail("The app's addresses could not be gathered.");

/** The phone that is played in Node runs JavaScript, not the bytecode of a phone's engine. */
const SCRIPT = ["--no-bytecode", "--no-minify", "--source-maps"];
const builds = {
  types: ["tsc", []],
  "types on the phone": ["tsc", ["-p", "tsconfig.phone.json"]],
  lint: ["biome", ["check"]],
  "imports between folders": ["tsx", ["scripts/imports.mts"]],
  "what the phone's engine lacks": ["tsx", ["scripts/engine.mts"]],
  "web bundle": bundle("web", "dist/journeys", "development"),
  "Android bundle": bundle("android", "dist/android-js", "development", ...SCRIPT),
  "production without developers' tools": ["tsx", ["scripts/production-bundle.mts"]],
};
const tests = { "unit and integration tests": ["vitest", ["run"]] };
/** The journeys by the build that they run against. If that build fails, they are left out. */
const journeys = {
  "web bundle": { "browser journeys": ["vitest", ["run", "--config", "tests/journeys/vitest.config.mts"]] },
  "Android bundle": { "phone journeys": ["vitest", ["run", "--config", "tests/phone/vitest.config.mts"]] },
};

const passed = new Set();
const failed = new Set();
const retried = [];

/** Runs one check and prints its output at the end, so that checks that run at the same time don't mix theirs. */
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
      const isFine = code === 0;
      (isFine ? passed : failed).add(name);
      retried.push(...retriedIn(output));
      console.log(`${isFine ? "passed" : "FAILED"}  ${name}  (${Math.round((Date.now() - from) / 1000)} s)`);
      if (!isFine || /tests|journeys/.test(name))
        console.log(
          output
            .trim()
            .split("\n")
            .slice(isFine ? -8 : -200)
            .join("\n"),
        );
      resolve();
    });
  });
}

const sideBySide = (group) =>
  Promise.all(Object.entries(group).map(([name, command]) => check(name, command)));

// One group after the other: bundles and unit tests take all processors, and journeys fail if the app is too slow.
await sideBySide(builds);
await sideBySide(tests);
await sideBySide(Object.assign({}, ...[...passed].map((name) => journeys[name])));

for (const line of retried) console.log(line);
console.log(`\n${passed.size} passed, ${failed.size} failed`);
process.exit(failed.size ? 1 : 0);
