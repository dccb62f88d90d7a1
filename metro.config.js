const { execFileSync } = require("node:child_process");
const { tmpdir } = require("node:os");
const path = require("node:path");
const { getDefaultConfig } = require("expo/metro-config");
const { withUniwindConfig } = require("uniwind/metro");

// A release knows its texts by their ids alone: one that isn't gathered shows as "9WblCx".
execFileSync(process.execPath, [require.resolve("tsx/cli"), "scripts/catalog.mts"], {
  cwd: __dirname,
  stdio: "inherit",
});

const config = getDefaultConfig(__dirname);
config.resolver.assetExts.push("wasm");
// In a folder that belongs to another user nothing is kept, and each start would build anew.
const [{ constructor: FileStore }] = config.cacheStores;
config.cacheStores = [new FileStore({ root: path.join(tmpdir(), `metro-cache-${process.getuid?.()}`) })];
// Server code and tests are never part of the app's bundle.
const own = (pattern) => new RegExp(`^${__dirname.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&")}/${pattern}`);
config.resolver.blockList = [
  own("(server|tests|harness|dist|\\.local)/"),
  own("(?!node_modules/).*\\.test\\.tsx?$"),
];
// The gallery of the design system is for development alone, and for the tests of a build made like the real one.
if (process.env.NODE_ENV === "production" && process.env.EXPO_PUBLIC_APP_ENV !== "development") {
  config.resolver.blockList.push(own("(routes|src/design-system)/gallery([./]|$)"));
}
// Whatever would bring a developer's tool to users fails to build.
if (process.env.EXPO_PUBLIC_APP_ENV === "production")
  config.resolver.blockList.push(own("src/features/debug/"));

// The router draws tab icons with its letters where an app names them so; ours are pictures, and it weighs a megabyte.
config.resolver.resolveRequest = (context, name, platform) =>
  name === "expo-symbols" ? { type: "empty" } : context.resolveRequest(context, name, platform);

// Modules run when they are first used: the first screen needs less than half of them.
const { getTransformOptions } = config.transformer;
config.transformer.getTransformOptions = async (...build) => {
  const options = await getTransformOptions(...build);
  return { ...options, transform: { ...options.transform, inlineRequires: true } };
};

// Settings are written into the code as it is transformed, so no build may take another environment's from the cache.
const settings = Object.entries(process.env).filter(([name]) => name.startsWith("EXPO_PUBLIC_"));
config.cacheVersion = JSON.stringify(settings.sort());

module.exports = withUniwindConfig(config, {
  cssEntryFile: "./global.css",
  dtsFile: "./src/design-system/uniwind-types.d.ts",
  polyfills: { rem: 16 },
});
