import { defineConfig } from "vitest/config";

export default defineConfig({
  root: `${import.meta.dirname}/../..`,
  resolve: { alias: [{ find: /^#\//, replacement: `${import.meta.dirname}/../../` }] },
  test: {
    include: ["tests/phone/**/*.test.ts"],
    globalSetup: "tests/phone/service.mts",
    retry: process.env.CI ? 2 : 0,
    testTimeout: 120_000,
    expect: { poll: { timeout: 20_000 } },
    maxWorkers: 3,
  },
});
