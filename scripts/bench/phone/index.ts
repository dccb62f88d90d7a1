import { readFileSync } from "node:fs";
import path from "node:path";
import { bundle, fail, LOCAL, run } from "../../machine.mjs";
import { limitedRow, median, type Row } from "../times";

/** CPU time that a user waits for, in milliseconds: the median of several starts. */
export interface Times {
  firstScreen: number;
  names: number;
  comingBack: number;
}

const EMPTY_APP = "dist/empty-app";

export function buildAndroidApps(): void {
  const [program, args, env] = bundle(
    "android",
    "dist/android-js",
    "development",
    "--no-bytecode",
    "--no-minify",
  );
  const empty = [
    "--entry-file",
    path.join(import.meta.dirname, "empty-app.tsx"),
    "--bundle-output",
    `${EMPTY_APP}/index.js`,
  ];
  const isBuilt =
    run(program, args, env, "ignore") &&
    run(
      "expo",
      ["export:embed", "--platform", "android", "--dev", "false", "--minify", "false", ...empty],
      {},
      "ignore",
    );
  if (!isBuilt) fail("The Android app doesn't build: npm run build:phone");
}

function measure(settings: Record<string, string>): Times {
  const TIMES_FILE = path.join(LOCAL, "starts.json");
  const config = path.join(import.meta.dirname, "vitest.config.mts");
  if (!run("vitest", ["run", "--config", config], { ...settings, TIMES_FILE, SERVICE_URL: "" }, "ignore"))
    fail(`The Android app doesn't start: npx vitest run --config ${config}`);
  return JSON.parse(readFileSync(TIMES_FILE, "utf8"));
}

/** A machine's pace changes from minute to minute, so each measurement has one of the empty app beside it. */
const PAIRS = 3;

/** CPU time on the played phone, against the start of an app that shows one word: other programs hardly change it. */
export function measureAndroidApp(): Row[] {
  const pairs = Array.from({ length: PAIRS }, () => ({
    empty: measure({ PHONE_BUNDLE: EMPTY_APP }).firstScreen,
    app: measure({ WITH_USER: "yes" }),
  }));
  const row = (name: string, figure: keyof Times, most: number) => {
    const starts = pairs.map(({ empty, app }) => app[figure] / empty);
    return limitedRow(`Android, in starts of an empty app: ${name}`, median(starts), most, "×");
  };
  return [
    row("first screen", "firstScreen", 17),
    row("callers' names, of 5000 contacts", "names", 17),
    row("coming back to it", "comingBack", 15),
  ];
}
