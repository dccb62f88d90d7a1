// Part of `npm run lint`: the app's code uses nothing that browsers and Node have, but the phone's engine lacks.
import { readdirSync, readFileSync } from "node:fs";
import notInHermes from "../tests/phone/not-in-hermes.json" with { type: "json" };

/** Not searched for, as other objects have members of the same names. The tests on the played phone find them. */
const SHARED = /^(ArrayBuffer|Iterator|Set)\b/;
const patterns = notInHermes
  .filter((name) => !SHARED.test(name))
  .map((name) => {
    const [, member] = /\.prototype\.(\w+)$/.exec(name) ?? [];
    return member ? `\\.${member}\\(` : `(?<![.\\w])${name.replace(".", "\\.")}\\b`;
  });
const LACKING = new RegExp(patterns.join("|"), "g");
const COMMENT = /\/\*[\s\S]*?\*\/|(?<!:)\/\/.*/g;

const files = ["routes", "src", "packages"].flatMap((room) =>
  readdirSync(room, { recursive: true, encoding: "utf8" })
    .filter((name) => /\.tsx?$/.test(name) && !/\.(web|test)\.tsx?$/.test(name))
    .map((name) => `${room}/${name}`),
);
let faults = 0;
for (const file of files) {
  const code = readFileSync(file, "utf8").replace(COMMENT, (comment) => comment.replace(/[^\n]/g, " "));
  for (const { 0: found, index } of code.matchAll(LACKING)) {
    faults++;
    console.error(
      `${file}:${code.slice(0, index).split("\n").length} uses ${found}, which the phone's engine lacks`,
    );
  }
}
process.exitCode = faults ? 1 : 0;
