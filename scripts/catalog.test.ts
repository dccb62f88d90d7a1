/*
 * Checks that the ids and compiled messages from `gather` are those that `i18n` finds at run time.
 * A source text with macros goes through `gather` into a catalog, and each expectation looks a
 * text up by an id computed here on its own, so a change in how ids are made fails the test.
 */
import { createHash } from "node:crypto";
import { setupI18n } from "@lingui/core";
import { expect, it } from "vitest";
import { gather } from "./catalog.mts";

const source = `
import { msg } from "@lingui/core/macro";
import { Trans } from "@lingui/react/macro";

const outside = msg\`That address is outside \${code}. Enter an address in \${code} to continue.\`;
const template = msg\`Call details, '{'title'}'\`;
const spaced = msg\`1\u00a0min\\nleft\`;
const added = <Trans>Great! we added <Bold>{name}</Bold> to your favorites</Trans>;
`;

/** The id of every text is the start of its digest. */
const idOf = (text: string) => createHash("sha256").update(`${text}\u001f`).digest("base64").slice(0, 6);

it("compiles each text of a source file under the id that the app looks up", async () => {
  const i18n = setupI18n({ locale: "en", messages: { en: await gather("source.tsx", source) } });
  const shown = (text: string, values?: Record<string, unknown>) => i18n._({ id: idOf(text), values });

  expect(
    shown("That address is outside {code}. Enter an address in {code} to continue.", { code: "US" }),
  ).toBe("That address is outside US. Enter an address in US to continue.");
  // Quoted braces are literal, so the value given for `title` must not be filled in.
  expect(shown("Call details, '{'title'}'", { title: "none" })).toBe("Call details, {title}");
  expect(shown("1\u00a0min\nleft")).toBe("1\u00a0min\nleft");
  expect(shown("Great! we added <0>{name}</0> to your favorites", { name: "Ada" })).toBe(
    "Great! we added <0>Ada</0> to your favorites",
  );
});
