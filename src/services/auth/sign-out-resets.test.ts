import { readdirSync, readFileSync } from "node:fs";
import path from "node:path";
import { expect, it } from "vitest";
import { getSignOutResets } from "#/src/foundation/storage/sign-out-resets";

/** They belong to the phone or the installation, whoever uses it. */
const KEPT = ["debug", "legacy-preferences-migration", "notifications", "onboarding-attribution", "support"];

it("resets every persisted store that isn't the phone's own", () => {
  const source = path.resolve("src");
  const stores = readdirSync(source, { recursive: true, encoding: "utf8" })
    .filter((file) => /(?<!\.test)\.tsx?$/.test(file))
    .flatMap((file) => [
      ...readFileSync(path.join(source, file), "utf8").matchAll(/"mavu\.store\.([a-z-]+)"/g),
    ])
    .map(([, name]) => name);
  const known = [...getSignOutResets().map(({ name }) => name), ...KEPT];
  expect(stores).toContain("favorites");
  expect(stores.filter((name) => name && !known.includes(name))).toEqual([]);
});
