// Part of `npm test`: checks that the bundles for users contain nothing that is only for developers and testers.
// With `--built` it checks the last build instead of making a new one.
import { readdirSync, readFileSync } from "node:fs";
import path from "node:path";
import { bundle, fail, run } from "./machine.mjs";

const FORBIDDEN = {
  "the debug sheet": "No debug tabs registered",
  "the debug panels": "Force BlockReason",
  "the seeding of transcripts": "Huge call transcript",
  "the registration's warp targets": '"Celebration"',
  "the phone's controls": "globalThis.__phone",
  "the controls of what it plays": /\.exposeControls\)?\(/,
};

const folder = "dist/production";
// Not minified: that would take twice as long, and unused code is left out all the same.
const [program, args, env] = bundle("web", folder, "production", "--no-minify");
if (!process.argv.includes("--built") && !run(program, args, env, "ignore"))
  fail("The production app doesn't build: npx expo export -p web");

const bundles = readdirSync(folder, { recursive: true, encoding: "utf8" })
  .filter((name) => /\.js$/.test(name))
  .map((name) => ({ name, text: readFileSync(path.join(folder, name), "utf8") }));
if (bundles.length === 0) throw new Error(`${folder} holds no bundle.`);

const found = bundles.flatMap(({ name, text }) =>
  Object.entries(FORBIDDEN)
    .filter(([, mark]) => (typeof mark === "string" ? text.includes(mark) : mark.test(text)))
    .map(([what]) => `${name} contains ${what}`),
);
for (const fault of found) console.error(fault);
console.log(
  `${bundles.length} files of the production bundle, ${found.length} of them with tools for developers`,
);
process.exitCode = found.length ? 1 : 0;
