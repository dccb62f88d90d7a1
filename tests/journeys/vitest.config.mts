import { availableParallelism } from "node:os";
import { defineConfig } from "vitest/config";
import { reporting } from "../../harness/reporting.mjs";

export default defineConfig({
  root: `${import.meta.dirname}/../..`,
  resolve: { alias: [{ find: /^#\//, replacement: `${import.meta.dirname}/../../` }] },
  test: {
    include: ["tests/journeys/**/*.test.ts"],
    globalSetup: "tests/journeys/service.mts",
    ...reporting,
    // Limits are for what hangs: a busy machine takes its time.
    testTimeout: 240_000,
    hookTimeout: 60_000,
    expect: { poll: { timeout: 60_000 } },
    // Each file has a browser of its own. A container may have fewer processors than it sees, hence the limit.
    maxWorkers: Math.min(6, Math.ceil(availableParallelism() * 0.75)),
  },
});
