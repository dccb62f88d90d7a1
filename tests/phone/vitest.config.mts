import { defineConfig } from "vitest/config";
import { reporting } from "../../harness/reporting.mjs";

export default defineConfig({
  root: `${import.meta.dirname}/../..`,
  resolve: { alias: [{ find: /^#\//, replacement: `${import.meta.dirname}/../../` }] },
  test: {
    include: ["tests/phone/**/*.test.ts"],
    globalSetup: "tests/phone/service.mts",
    ...reporting,
    testTimeout: 120_000,
    expect: { poll: { timeout: 20_000 } },
    maxWorkers: 3,
  },
});
