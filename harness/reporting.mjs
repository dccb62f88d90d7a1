// Plain JavaScript: `npm test` reads it before anything is installed.

/** Begins each line about a test that failed first and then passed. */
const MARK = "Passed only on another try: ";

/** @type {import("vitest/node").Reporter} */
const namesRetried = {
  onTestRunEnd(modules) {
    for (const module of modules)
      for (const test of module.children.allTests("passed"))
        if (test.diagnostic()?.flaky) {
          const [why = ""] = test.result().errors?.[0]?.message.split("\n") ?? [];
          console.log(`${MARK}${module.relativeModuleId} > ${test.fullName} (${why})`);
        }
  },
};

/**
 * For the configuration of each kind of tests.
 * @satisfies {import("vitest/node").InlineConfig}
 */
export const reporting = {
  // A fault may show only now and then: a test that was retried hides one, and is named.
  retry: process.env.CI ? 2 : 0,
  // What the app logs tells something where a test fails.
  silent: "passed-only",
  reporters: ["default", namesRetried],
};

/** @param {string} output */
export const retriedIn = (output) => output.split("\n").filter((line) => line.startsWith(MARK));
