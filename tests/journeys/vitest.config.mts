import { defineConfig } from "vitest/config";
import { retries } from "../../harness/retries.mjs";

export default defineConfig({
  root: `${import.meta.dirname}/../..`,
  resolve: { alias: [{ find: /^#\//, replacement: `${import.meta.dirname}/../../` }] },
  test: {
    include: ["tests/journeys/**/*.test.ts"],
    globalSetup: "tests/journeys/service.mts",
    ...retries,
    testTimeout: 120_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 20_000 } },
    // Each file has a browser of its own.
    maxWorkers: 4,
  },
});
