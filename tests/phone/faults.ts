import { existsSync, readFileSync } from "node:fs";
import { SourceMap } from "node:module";

/** Collects what the app reports as wrong, with the places in its source. */
export function createFaults(bundle: string) {
  const faults: string[] = [];
  let map: SourceMap | undefined;
  const locate = (stack: string) =>
    stack.replace(/bundle\.js:(\d+):(\d+)/g, (place, line: string, column: string) => {
      if (!existsSync(`${bundle}.map`)) return place;
      map ??= new SourceMap(JSON.parse(readFileSync(`${bundle}.map`, "utf8")));
      const entry = map.findEntry(Number(line) - 1, Number(column) - 1);
      return "originalSource" in entry ? `${entry.originalSource}:${entry.originalLine + 1}` : place;
    });
  return {
    faults,
    add(what: string, error: unknown) {
      const { stack, message } = Object(error) as { stack?: unknown; message?: unknown };
      const told = typeof stack === "string" ? stack : String(message ?? error);
      // The app's own log, each line behind its scope: a refused request is no fault of the app.
      if (told.startsWith("console.error: [")) return;
      faults.push(`${what}: ${locate(told).split("\n").slice(0, 14).join("\n")}`);
    },
  };
}
