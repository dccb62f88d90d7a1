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

/** For the configuration of each kind of tests. A fault may show only now and then: a test that was retried hides one. */
export const retries = {
  retry: process.env.CI ? 2 : 0,
  reporters: ["default", namesRetried],
};

/** @param {string} output */
export const retriedIn = (output) => output.split("\n").filter((line) => line.startsWith(MARK));
