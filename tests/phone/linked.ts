import { execFileSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, mkdirSync, readdirSync, readFileSync, writeFileSync } from "node:fs";
import path from "node:path";

/** What a part of an Expo module offers. */
export interface Members {
  functions: Record<string, "async" | "sync">;
  properties: string[];
  events: string[];
  props: string[];
}

interface ExpoModule extends Members {
  views: Record<string, Members>;
  classes: Record<string, Members>;
}

export interface Linked {
  /** Changes with the packages and the configuration. */
  state: string;
  permissions: string[];
  expoModules: Record<string, ExpoModule>;
  /** React Native's own kind, by what JavaScript declares of them. */
  reactModules: Record<string, { isThere: boolean; methods: string[] }>;
  /** Every name that native code gives itself. */
  reactNames: string[];
}

const ROOT = path.resolve(import.meta.dirname, "../..");
const CACHE = path.join(ROOT, ".local/linked.json");
const read = (file: string) => readFileSync(file, "utf8");

function* filesIn(folder: string, skipped: RegExp, wanted: RegExp): Generator<string> {
  if (!existsSync(folder)) return;
  for (const entry of readdirSync(folder, { withFileTypes: true })) {
    const file = path.join(folder, entry.name);
    if (entry.isDirectory()) {
      if (!skipped.test(entry.name)) yield* filesIn(file, skipped, wanted);
    } else if (wanted.test(entry.name)) yield file;
  }
}
const nativeSources = (folder: string) =>
  filesIn(folder, /^(test|androidTest|__tests__|build|tests|example|\.cxx)$/, /\.(kt|java|cpp|h)$/);
const specifications = (folder: string) => filesIn(folder, /__/, /^Native\w+(?<!IOS)\.(js|ts)$/);

const all = (text: string, pattern: RegExp) => Array.from(text.matchAll(pattern), ([, name = ""]) => name);

/** Where the block ends that the brace at `from` opens. */
function endOfBlock(text: string, from: number): number {
  let depth = 0;
  for (let at = from; at < text.length; at++) {
    if (text[at] === "{") depth++;
    else if (text[at] === "}" && --depth === 0) return at;
  }
  return text.length;
}

function readMembers(kotlin: string): Members {
  const functions: Members["functions"] = {};
  for (const [, kind = "", name = ""] of kotlin.matchAll(
    /\b(AsyncFunction|Function|StaticFunction|StaticAsyncFunction)(?:WithoutArgs)?(?:<[^(]*>)?\(\s*"(\w+)"/g,
  ))
    functions[name] = kind.includes("Async") ? "async" : "sync";
  const quoted = (pattern: RegExp) => all(kotlin, pattern).flatMap((list) => all(list, /"(\w+)"/g));
  return {
    functions,
    properties: all(kotlin, /\b(?:Property|Constant)(?:<[^(]*>)?\(\s*"(\w+)"/g),
    events: quoted(/\bEvents\(([^)]*)\)/g),
    props: [...all(kotlin, /\bProp(?:<[^(]*>)?\(\s*"(\w+)"/g), ...quoted(/\bPropGroup\(([^)]*)\)/g)],
  };
}

const nameIn = (kotlin: string) => /\bName\(\s*"(\w+)"/.exec(kotlin)?.[1];

/** Takes the inner definitions of a kind out of a module's, and answers both. */
function takeInner(kotlin: string, kind: "View" | "Class"): [Record<string, Members>, string] {
  const found: Record<string, Members> = {};
  const opening = new RegExp(`\\b${kind}(?:<([^(]*)>)?\\(([^{]*?)\\)\\s*\\{`);
  let rest = kotlin;
  for (let match = opening.exec(rest); match; match = opening.exec(rest)) {
    const from = match.index + match[0].length - 1;
    const to = endOfBlock(rest, from);
    const inner = rest.slice(from + 1, to);
    const [, type = "", given = ""] = match;
    const name = nameIn(inner) ?? /"(\w+)"/.exec(given)?.[1] ?? /(\w+)::class/.exec(given)?.[1] ?? type;
    found[name] = readMembers(inner);
    rest = rest.slice(0, match.index) + rest.slice(to + 1);
  }
  return [found, rest];
}

/** Every `ModuleDefinition { … }` in the sources of Expo's modules. */
function readExpoModules(folders: string[]): Linked["expoModules"] {
  const modules: Linked["expoModules"] = {};
  const files = folders.flatMap((folder) => [...nativeSources(path.join(folder, "src/main"))]);
  const texts = files.map((file) => [file, read(file)] as const);
  /** What several definitions have in common. */
  const shared = new Map<string, string>();
  for (const [, text] of texts)
    for (const { 1: name = "", index } of text.matchAll(/\bModuleDefinitionBuilder\.(Use\w+)\(/g)) {
      const from = text.indexOf("{", index);
      shared.set(name, text.slice(from, endOfBlock(text, from)));
    }
  for (const [file, text] of texts) {
    for (const { 0: opening, index } of text.matchAll(/\bModuleDefinition\s*\{/g)) {
      const from = index + opening.length - 1;
      const [views, withoutViews] = takeInner(text.slice(from + 1, endOfBlock(text, from)), "View");
      const [classes, rest] = takeInner(withoutViews, "Class");
      const own = [rest, ...all(rest, /\b(Use\w+)\(/g).map((name) => shared.get(name))].join("\n");
      const constant = /\bName\(\s*(\w+)\s*\)/.exec(own)?.[1];
      const value = constant && new RegExp(`\\b${constant}\\b[^"\\n]*=\\s*"(\\w+)"`).exec(text)?.[1];
      const name = nameIn(own) ?? value ?? path.basename(file, ".kt");
      modules[name] = { ...readMembers(own), views, classes };
    }
  }
  return modules;
}

/** A module exists where native code has its name, or a class that extends what its specification generates. */
function readReactModules(libraries: string[]): Pick<Linked, "reactModules" | "reactNames"> {
  const reactNative = path.join(ROOT, "node_modules/react-native");
  const folders = [
    path.join(reactNative, "ReactAndroid/src/main"),
    path.join(reactNative, "ReactCommon/react/nativemodule"),
    ...libraries.flatMap((library) => ["android", "common", "cpp"].map((part) => path.join(library, part))),
  ];
  const names = new Set<string>();
  const extended = new Set<string>();
  for (const file of folders.flatMap((folder) => [...nativeSources(folder)])) {
    const text = read(file);
    for (const name of all(text, /\b(Native\w+?)(?:Cxx)?Spec\b/g)) extended.add(name);
    for (const pattern of [
      /\b(?:NAME|REACT_CLASS|MODULE_NAME|moduleName|kModuleName)\b[^"\n]*=\s*"(\w+)"/g,
      /@ReactModule\([^)]*?name\s*=\s*"(\w+)"/g,
      /getName\(\)[^"{]*(?:\{\s*return\s*|=\s*)"(\w+)"/g,
      /CxxSpec<[^>]*>\(\s*"(\w+)"/g,
      /kModuleName\s*(?:\{|=)\s*"(\w+)"/g,
      /"(Native\w+Cxx)"/g,
    ])
      for (const name of all(text, pattern)) names.add(name);
  }

  const reactModules: Linked["reactModules"] = {};
  const specified = [
    path.join(reactNative, "src/private"),
    ...libraries.map((library) => path.join(library, "src")),
  ];
  for (const file of specified.flatMap((folder) => [...specifications(folder)])) {
    const text = read(file);
    const methods = all(text, /^\s+(?:readonly\s+|\+)?(\w+)\??:?\s*\(/gm);
    for (const name of all(
      text,
      /TurboModuleRegistry\s*\.\s*get(?:Enforcing)?\s*(?:<[^(]*>)?\(\s*['"](\w+)['"]/g,
    )) {
      const isThere = extended.has(path.parse(file).name) || names.has(name);
      reactModules[name] = { isThere: isThere || reactModules[name]?.isThere === true, methods };
    }
  }
  return { reactModules, reactNames: [...names].sort() };
}

const runJson = (script: string, ...args: string[]) =>
  JSON.parse(
    execFileSync(process.execPath, [path.join(ROOT, "node_modules", script), ...args, "--json"], {
      cwd: ROOT,
      encoding: "utf8",
      maxBuffer: 1e8,
      env: { ...process.env, EXPO_OFFLINE: "1", EXPO_NO_TELEMETRY: "1" },
    }),
  );

/** Those of the app's manifest and of every library's. */
function readPermissions(): string[] {
  const config = runJson("expo/bin/cli", "config", "--type", "introspect");
  const entries: { $: Record<string, string> }[] =
    config._internal.modResults.android.manifest.manifest["uses-permission"];
  const declared = new Set(entries.map(({ $ }) => $["android:name"] ?? ""));
  const packages = path.join(ROOT, "node_modules");
  for (const name of readdirSync(packages)) {
    const manifest = path.join(packages, name, "android/src/main/AndroidManifest.xml");
    if (existsSync(manifest))
      for (const permission of all(read(manifest), /uses-permission[^>]*android:name="([\w.]+)"/g))
        declared.add(permission);
  }
  return [...declared].sort();
}

/**
 * What the native side of the built app offers, read from the sources of all that is linked into it: the played phone
 * answers for that and for nothing else. Takes some seconds whenever packages or configuration have changed.
 */
export function readLinked(): Linked {
  const inputs = [
    ...["node_modules/.package-lock.json", "app.json", "app.config.js", "tests/phone/linked.ts"],
    ...["modules", "plugins"].flatMap((folder) =>
      [...filesIn(path.join(ROOT, folder), /^$/, /./)].map((file) => path.relative(ROOT, file)).sort(),
    ),
  ];
  const state = createHash("sha256")
    .update(inputs.map((file) => read(path.join(ROOT, file))).join())
    .digest("hex");
  const kept: Linked | undefined = existsSync(CACHE) ? JSON.parse(read(CACHE)) : undefined;
  if (kept?.state === state) return kept;

  const autolinking = "expo-modules-autolinking/bin/expo-modules-autolinking.js";
  const expo: { modules: { projects?: { sourceDir: string }[] }[] } = runJson(
    autolinking,
    "resolve",
    "-p",
    "android",
  );
  const react: { dependencies: Record<string, { root: string }> } = runJson(
    autolinking,
    "react-native-config",
    "--platform",
    "android",
  );
  const linked: Linked = {
    state,
    permissions: readPermissions(),
    expoModules: readExpoModules(
      expo.modules.flatMap(({ projects = [] }) => projects.map(({ sourceDir }) => sourceDir)),
    ),
    ...readReactModules(Object.values(react.dependencies).map(({ root }) => root)),
  };
  mkdirSync(path.dirname(CACHE), { recursive: true });
  writeFileSync(CACHE, JSON.stringify(linked));
  return linked;
}
