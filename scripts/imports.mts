// Part of `npm run lint`: checks which files may import which, and that no files import each other in a circle.
import { existsSync, readdirSync, readFileSync, statSync } from "node:fs";
import path from "node:path";

/** The app's layers from top to bottom. A file may import from its own layer and those below. */
const FLOORS = [
  ["routes"],
  ["src/app-shell"],
  ["src/features"],
  ["src/services"],
  ["src/api", "src/db", "src/analytics"],
  ["src/foundation"],
  ["src/design-system"],
  ["src/platform"],
  ["packages"],
];
/** These files may also import the design system, to draw the windows of the phone that is played in a browser. */
const PLAYS_A_WINDOW = /^src\/platform\/.*\.tsx$|^src\/platform\/.*\.web\.ts$/;
/** The only files in `src/` from which the service may import more than types. */
const SHARED_WITH_SERVICE =
  /^src\/api\/enums|^src\/platform\/(rtc\/(contract|line-protocol)|notifications\/call-push|contacts\/sample-contacts)\.ts$/;
const ENDINGS = ["", ".ts", ".tsx", ".web.ts", ".web.tsx", "/index.ts", "/index.tsx"];
const IMPORT =
  /(?:^|\n)\s*(?:(import|export)\s+(type\s+)?(?:[\w*{][^"';]*?\sfrom\s+)?|.*\bimport\(\s*)["']((?:\.|#\/)[^"']*)["']/g;

const isFile = (name: string) => existsSync(name) && statSync(name).isFile();
const floorOf = (file: string) =>
  FLOORS.findIndex((floor) => floor.some((room) => file.startsWith(`${room}/`)));
const isService = (file: string) => file.startsWith("server/");
const featureOf = (file: string) => /^src\/features\/([^/]+)/.exec(file)?.[1];

function resolve(file: string, name: string): string | undefined {
  const base = name.startsWith("#/") ? name.slice(2) : path.posix.join(path.posix.dirname(file), name);
  const found = ENDINGS.find((ending) => isFile(base + ending));
  return found === undefined ? undefined : base + found;
}

/** Tests may ask everybody, and so may what plays the world around one. */
const isTest = (name: string) => /\.test\.m?tsx?$|\/simulation\//.test(name);

const files = ["routes", "src", "packages", "server"].flatMap((room) =>
  readdirSync(room, { recursive: true, encoding: "utf8" })
    .filter((name) => /\.m?tsx?$/.test(name) && !isTest(name))
    .map((name) => `${room}/${name.replaceAll(path.sep, "/")}`),
);
const faults: string[] = [];
/** The files that each file imports. Imports of types don't count, since they can't make a circle at run time. */
const needs = new Map<string, string[]>();

for (const file of files) {
  const needed: string[] = [];
  for (const [, , isType, name = ""] of readFileSync(file, "utf8").matchAll(IMPORT)) {
    const target = resolve(file, name);
    if (!target || !/\.tsx?$/.test(target)) continue;
    if (!isType) needed.push(target);
    if (!isType && isService(file) && target.startsWith("src/") && !SHARED_WITH_SERVICE.test(target))
      faults.push(`${file} runs ${target}: the service takes contracts and types alone`);
    if (!isService(file) && isService(target)) faults.push(`${file} imports ${target} of the service`);
    const [from, to] = [floorOf(file), floorOf(target)];
    if (to !== -1 && to < from && !(PLAYS_A_WINDOW.test(file) && target.startsWith("src/design-system/")))
      faults.push(`${file} imports ${target}, which lies above it`);
    const [own, other] = [featureOf(file), featureOf(target)];
    if (own && other && own !== other && !/^src\/features\/[^/]+\/index\.ts$/.test(target))
      faults.push(`${file} reaches into ${target} instead of asking src/features/${other}`);
  }
  needs.set(file, needed);
}

/** The first way from a file back to itself, if there is one. */
const checked = new Set<string>();
function findCircle(file: string, way: string[] = []): string[] | undefined {
  if (way.includes(file)) return [...way.slice(way.indexOf(file)), file];
  if (checked.has(file)) return;
  for (const next of needs.get(file) ?? []) {
    const circle = findCircle(next, [...way, file]);
    if (circle) return circle;
  }
  checked.add(file);
}
for (const file of files) {
  const circle = findCircle(file);
  if (!circle) continue;
  faults.push(`a circle of imports: ${circle.join(" → ")}`);
  for (const member of circle) checked.add(member);
}

for (const fault of faults) console.error(fault);
console.log(`${files.length} files, ${faults.length} imports that go the wrong way`);
process.exitCode = faults.length ? 1 : 0;
