import { availableParallelism } from "node:os";
import { defineConfig } from "vitest/config";
import { reporting } from "../../harness/reporting.mjs";

export default defineConfig({
  root: `${import.meta.dirname}/../..`,
  resolve: { alias: [{ find: /^#\//, replacement: `${import.meta.dirname}/../../` }] },
  test: {
    include: ["tests/phone/**/*.test.ts"],
    globalSetup: "tests/phone/service.mts",
    ...reporting,
    // Limits are for what hangs: a busy machine takes its time.
    testTimeout: 240_000,
    expect: { poll: { timeout: 60_000 } },
    // A container may have fewer processors than it sees.
    maxWorkers: Math.min(4, Math.ceil(availableParallelism() / 2)),
  },
});
