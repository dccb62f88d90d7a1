/**
 * `npm run bench`: what a user waits for, measured in the production app and printed as one table. It fails where a
 * figure that doesn't depend on the machine is beyond its limit.
 * `--built` takes the builds of the last time.
 */
import { readFileSync } from "node:fs";
import path from "node:path";
import { findFreePort, serveBuild } from "#/harness/service";
import { precompress } from "../../server/precompress";
import { bundle, fail, LOCAL, run } from "../machine.mjs";
import type { Row } from "./times";

const port = await findFreePort();
const ADDRESS = `http://localhost:${port}`;
process.env.SERVICE_URL = ADDRESS;

const { buildAndroidApps, measureAndroidApp } = await import("./phone");
const { measureCaptionScreen } = await import("./caption-screen");
const { measureDialerKey } = await import("./dialer");
const { measureFirstScreen, measureFirstVisit, measureThemeSwitch, measureToast } = await import(
  "./first-screen"
);
const { measureLine } = await import("./line");
const { measureLiveTranscribe } = await import("./live-transcribe");
const { measureManyCalls } = await import("./many-calls");
const { measureRecentsScroll } = await import("./recents");
const { measureCallPaging, measureLongTranscript } = await import("./transcripts");
const { milliseconds } = await import("./times");

async function served<Result>(web: string, measure: () => Promise<Result>): Promise<Result> {
  // Else the first visitor gets the files before they are compressed.
  await precompress(path.resolve(web));
  const stop = await serveBuild(path.resolve(web), port);
  try {
    return await measure();
  } finally {
    await stop();
  }
}

interface BenchReport {
  files: { groups: { fullName: string; benchmarks: { name: string; mean: number; p99: number }[] }[] }[];
}

/** The measurements of code that needs neither a page nor a file. */
function measureCode(): Row[] {
  const report = path.join(LOCAL, "bench.json");
  if (!run("vitest", ["bench", "--run", "--outputJson", report], {}, "ignore"))
    fail("npx vitest bench --run fails.");
  const { files } = JSON.parse(readFileSync(report, "utf8")) as BenchReport;
  return files.flatMap(({ groups }) =>
    groups.flatMap(({ fullName, benchmarks }) =>
      benchmarks.map(({ name, mean, p99 }) => ({
        name: `${fullName.split(" > ").at(-1)}: ${name}`,
        usual: milliseconds(mean),
        slow: milliseconds(p99),
      })),
    ),
  );
}

/** The same app, with the tester's controls and the gallery that some measurements need. */
const WITH_CONTROLS = "dist/journeys";
const PRODUCTION = "dist/bench";

if (!process.argv.includes("--built")) {
  for (const [folder, environment] of [
    [PRODUCTION, "production"],
    [WITH_CONTROLS, "development"],
  ] as const) {
    console.log(`Building the ${environment} app…`);
    const [program, args, env] = bundle("web", folder, environment);
    if (!run(program, args, env, "ignore"))
      fail(`The ${environment} app doesn't build: npx expo export -p web`);
  }
  console.log("Building the Android app, and an empty one to measure it by…");
  buildAndroidApps();
}

const rows = [
  ...(await served(PRODUCTION, async () => [
    ...(await measureFirstVisit(ADDRESS)),
    ...(await measureFirstScreen(ADDRESS)),
    await measureThemeSwitch(ADDRESS),
    await measureDialerKey(ADDRESS),
    ...(await measureRecentsScroll(ADDRESS)),
  ])),
  ...(await served(WITH_CONTROLS, async () => [
    await measureToast(ADDRESS),
    ...(await measureCaptionScreen(ADDRESS)),
    ...(await measureLiveTranscribe(ADDRESS)),
    ...(await measureLine(ADDRESS)),
  ])),
  await measureManyCalls(ADDRESS),
  ...measureAndroidApp(),
  ...(await measureLongTranscript()),
  ...(await measureCallPaging()),
  ...measureCode(),
];

const line = ({ name, usual, slow = "", limit = "" }: Row) =>
  `${name.padEnd(68)}${usual.padStart(12)}${slow.padStart(12)}${limit.padStart(12)}`;
console.log(`\n${line({ name: "", usual: "usually", slow: "slowest 5 %", limit: "at most" })}`);
for (const row of rows) console.log(line(row));

const slow = rows.filter(({ isBeyond }) => isBeyond);
if (slow.length > 0) fail(`Beyond the limit: ${slow.map(({ name }) => name).join("; ")}`);
