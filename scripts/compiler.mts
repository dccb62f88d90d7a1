// `npm run compiler [folder]`: which components and hooks the React Compiler leaves as they are, and why.
import { readdirSync, readFileSync } from "node:fs";
import path from "node:path";
import { transformAsync } from "@babel/core";

interface CompilerEvent {
  kind: string;
  fnLoc?: { start: { line: number } } | null;
  detail?: { reason?: string; options?: { reason?: string } };
}

const [folder = "src"] = process.argv.slice(2);
const files = readdirSync(folder, { recursive: true, encoding: "utf8" })
  .map((name) => path.join(folder, name))
  .filter((name) => /(?<!\.test)\.tsx?$/.test(name))
  .sort();
let compiled = 0;
/**
 * A set, so the same reason reported twice for one line is listed and counted once.
 */
const left = new Set<string>();

for (const filename of files) {
  // Made anew for each file, because the events carry a line but the name comes from `filename`.
  // Kinds other than success and error are not counted.
  const logEvent = (_: string | null, { kind, fnLoc, detail }: CompilerEvent) => {
    if (kind === "CompileSuccess") compiled += 1;
    if (kind !== "CompileError") return;
    left.add(`${filename}:${fnLoc?.start.line ?? 0}  ${detail?.options?.reason ?? detail?.reason}`);
  };
  // The transformed code is dropped, only the events count. With `panicThreshold` at "none" a
  // component that can't be compiled is logged instead of ending the run.
  await transformAsync(readFileSync(filename, "utf8"), {
    filename,
    babelrc: false,
    configFile: false,
    parserOpts: { plugins: ["typescript", "jsx"] },
    plugins: [
      "@lingui/babel-plugin-lingui-macro",
      ["babel-plugin-react-compiler", { logger: { logEvent }, panicThreshold: "none" }],
    ],
  });
}
for (const line of left) console.log(line);
console.log(`${compiled} remember what they draw, ${left.size} don't`);
