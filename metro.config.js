const { execFileSync } = require("node:child_process");
const { tmpdir } = require("node:os");
const path = require("node:path");
const { getDefaultConfig } = require("expo/metro-config");
const { withUniwindConfig } = require("uniwind/metro");

// Gathers the texts first: a release knows them only by their ids, and would show a missing one as "9WblCx".
execFileSync(process.execPath, [require.resolve("tsx/cli"), "scripts/catalog.mts"], {
  cwd: __dirname,
  stdio: "inherit",
});

const config = getDefaultConfig(__dirname);
config.resolver.assetExts.push("wasm");
// A cache folder for each user of the computer: in another user's, nothing could be kept for the next build.
const [{ constructor: FileStore }] = config.cacheStores;
config.cacheStores = [new FileStore({ root: path.join(tmpdir(), `metro-cache-${process.getuid?.()}`) })];
// Server code and tests are never part of the app's bundle.
const own = (pattern) => new RegExp(`^${__dirname.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&")}/${pattern}`);
config.resolver.blockList = [
  own("(server|tests|harness|dist|\\.local)/"),
  own("(?!node_modules/).*\\.test\\.tsx?$"),
];
// A release has no gallery of the design system. Test builds have it, though they are made like releases.
if (process.env.NODE_ENV === "production" && process.env.EXPO_PUBLIC_APP_ENV !== "development") {
  config.resolver.blockList.push(own("(routes|src/design-system)/gallery([./]|$)"));
}
// With this, a production build fails if anything in it still imports the testers' tools.
if (process.env.EXPO_PUBLIC_APP_ENV === "production")
  config.resolver.blockList.push(own("src/features/debug/"));

// The router brings this font, which weighs a megabyte, for tab icons. The app's tab icons are pictures.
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
