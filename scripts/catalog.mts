/** Gathers the texts of the whole app and compiles them into the catalog that the app loads: `npm run catalog`. */
import { existsSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import path from "node:path";
import { pathToFileURL } from "node:url";
import lingui from "@lingui/cli/api";
import { getConfig } from "@lingui/conf";
import { type CompiledMessage, compileMessageOrThrow } from "@lingui/message-utils/compileMessage";

const ROOT = path.dirname(import.meta.dirname);
const OUTPUT = "src/foundation/texts/messages.ts";

const linguiConfig = getConfig();

/** The texts of one source file by their ids, each compiled to its parts. */
export async function gather(file: string, code: string): Promise<Record<string, CompiledMessage>> {
  const messages: Record<string, CompiledMessage> = {};
  if (!/@lingui\/(core|react)\/macro/.test(code)) return messages;
  await lingui.extractor.extract(
    file,
    code,
    ({ id, message }) => {
      if (message) messages[id] = compileMessageOrThrow(message);
    },
    { linguiConfig },
  );
  return messages;
}

const isSource = (file: string) => /\.tsx?$/.test(file) && !/\.(test|d)\.tsx?$/.test(file);

async function writeCatalog(): Promise<void> {
  const files = ["packages", "routes", "src"].flatMap((folder) =>
    readdirSync(path.join(ROOT, folder), { recursive: true, encoding: "utf8" })
      .filter(isSource)
      .map((file) => path.join(ROOT, folder, file)),
  );
  const texts = await Promise.all(files.map((file) => gather(file, readFileSync(file, "utf8"))));
  const catalog = Object.fromEntries(
    Object.entries(Object.assign({}, ...texts)).sort(([a], [b]) => (a < b ? -1 : 1)),
  );
  // The engine parses a JSON text much faster than an object literal of this size.
  const json = JSON.stringify(JSON.stringify(catalog));
  const file = path.join(ROOT, OUTPUT);
  const code = `import type { Messages } from "@lingui/core";\n\nexport const messages: Messages = JSON.parse(\n  ${json},\n);\n`;
  // Builds side by side read it, and a running app loads it again whenever it is written.
  if (!existsSync(file) || readFileSync(file, "utf8") !== code) writeFileSync(file, code);
  console.log(`${Object.keys(catalog).length} texts in ${OUTPUT}`);
}

if (import.meta.url === pathToFileURL(process.argv[1] ?? "").href) await writeCatalog();
