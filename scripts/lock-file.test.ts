import { spawnSync } from "node:child_process";
import { expect, it } from "vitest";

/** Node 20 brings it. Newer ones write lock files that this one may refuse. */
const OLDEST_NPM = "npm@10.8.2";

it("lets the oldest npm install the packages", ({ skip }) => {
  const { status, stderr } = spawnSync(
    "npx",
    ["--yes", "--prefer-offline", "--fetch-retries=0", OLDEST_NPM, "ci", "--dry-run", "--ignore-scripts"],
    { encoding: "utf8", timeout: 50_000 },
  );
  const isRefused = /code (EUSAGE|ERESOLVE)/.test(stderr);
  skip(status !== 0 && !isRefused, `${OLDEST_NPM} can't be had here`);
  expect(isRefused, stderr).toBe(false);
});
